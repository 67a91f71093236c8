/**
 * What Chrome lacks before version 100, and phones with Android 5 get none after 95. The type checker knows no functions
 * of the language that came later: see `lib` in tsconfig.app.json.
 */
Object.hasOwn ??= (owner: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, name)

AbortSignal.prototype.throwIfAborted ??= function () {
  if (this.aborted) throw this.reason
}
if (!('reason' in AbortSignal.prototype)) {
  const { abort } = AbortController.prototype
  AbortController.prototype.abort = function (reason = new DOMException('Aborted', 'AbortError')) {
    // Whoever hears of the end asks for the reason.
    if (!this.signal.aborted) Object.assign(this.signal, { reason })
    abort.call(this)
  }
}

export {}
