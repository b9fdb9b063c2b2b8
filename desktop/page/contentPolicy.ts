/** Addresses that a build's pages talk to. Empty where there is none. */
export interface PageServices {
  backend: string;
  mediaServer: string;
  errorReports: string;
  remoteConfig: string;
}

/** Where pages may load from and connect to: the application itself and the build's services, and nowhere else. */
export function contentPolicy({ backend, mediaServer, errorReports, remoteConfig }: PageServices): string {
  const [backendOrigin = '', ...backendSockets] = origins(backend);
  const connections = [backendOrigin, ...backendSockets, ...origins(mediaServer)];
  const reports = [errorReports, remoteConfig].flatMap(address => origins(address).slice(0, 1));
  return Object.entries({
    'default-src': ["'self'"],
    'base-uri': ["'none'"],
    'object-src': ["'none'"],
    'frame-src': ["'none'"],
    'script-src': ["'self'"],
    'style-src': ["'self'", "'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', backendOrigin],
    'font-src': ["'self'", 'data:'],
    'connect-src': ["'self'", ...new Set([...connections, ...reports])],
    'media-src': ["'self'", 'blob:', backendOrigin],
    'worker-src': ["'self'", 'blob:'],
    'manifest-src': ["'self'"],
    'form-action': ["'none'"],
    'upgrade-insecure-requests': [],
  })
    .map(([name, sources]) => [name, ...sources.filter(Boolean)].join(' '))
    .join('; ');
}

/** An address's origin for requests, then for sockets. */
function origins(address: string): string[] {
  const url = URL.parse(address);
  if (!url) return [];
  return /^(?:https|wss):$/.test(url.protocol)
    ? [`https://${url.host}`, `wss://${url.host}`]
    : [`http://${url.host}`, `ws://${url.host}`];
}
