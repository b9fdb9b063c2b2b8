/** True in the browser build, which marks its document so; the desktop pages never do. */
export const isWebRuntime = (): boolean =>
  typeof document !== 'undefined' && document.documentElement.dataset.runtime === 'web';

export const isCompanionWindow = (query = globalThis.location?.search ?? ''): boolean =>
  new URLSearchParams(query).get('zuvanWindow') === 'companion';
