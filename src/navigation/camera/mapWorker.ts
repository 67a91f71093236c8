import '@/lib/olderBrowsers'
import 'maplibre-gl/dist/maplibre-gl-csp-worker.js'
