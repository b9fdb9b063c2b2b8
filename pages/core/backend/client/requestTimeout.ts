const slowFunctions = new Set(['ai-translate', 'live-captions', 'live-dub-voice'].map(name => `/functions/v1/${name}`));
const slowFunctionTimeout = 20_000;
/** Everything that somebody has ever written. The host gives up a little earlier. */
const dataExport = '/functions/v1/user-data-export';
const dataExportTimeout = 26_000;
/** They carry a film of up to 8 MB in their text. */
const filmProcedures = new Set(
  ['read_profile_cover_video', 'write_my_profile_cover_video'].map(name => `/rest/v1/rpc/${name}`),
);
const uploadTimeout = 120_000;
/** What goes into them takes as long as the line needs: films, and episodes of podcasts. Nobody waits before the screen. */
const patientBuckets = new Set(['direct-message-media', 'message-attachments', 'podcast-audio']);

/** Nothing for the usual time-out, null for none. */
export function chooseRequestTimeout(
  backendOrigin: string,
  input: RequestInfo | URL,
  init?: RequestInit,
): number | null | undefined {
  const request = input instanceof Request ? input : null;
  const address = URL.parse(request?.url ?? String(input));
  if (address?.origin !== backendOrigin) return undefined;
  if (slowFunctions.has(address.pathname)) return slowFunctionTimeout;
  if (address.pathname === dataExport) return dataExportTimeout;
  if (filmProcedures.has(address.pathname)) return uploadTimeout;
  const method = (init?.method ?? request?.method ?? 'GET').toUpperCase();
  if (!['POST', 'PUT'].includes(method) || !address.pathname.startsWith('/storage/v1/object/')) return undefined;
  return address.pathname.split('/').some(part => patientBuckets.has(part)) ? null : uploadTimeout;
}
