/** Whether the page is on a phone or tablet, as far as its browser says so. */
export const isPhoneBrowser = () =>
  /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i.test(navigator.userAgent)
