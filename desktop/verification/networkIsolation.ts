import { readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { net, type Session } from 'electron';
import { appDocument } from '../start/appConfig.ts';
import { noteReleaseE2eDestination } from './releaseE2eDestinations.ts';
import { rewriteIndexCsp } from './rewriteIndexCsp.ts';

const ownSchemes = ['file:', 'blob:', 'data:'];
const loopback = ['localhost', '127.0.0.1'];

/** Holds a verification run to one server on this machine: everything else is cancelled. */
export function installReleaseE2eIsolation(session: Session, origin: string, exactHost = false) {
  const approved = new URL(origin);
  const isApprovedHost = (host: string) =>
    host === approved.hostname || (!exactHost && [host, approved.hostname].every(each => loopback.includes(each)));

  session.webRequest.onBeforeRequest(({ url: address }, answer) => {
    const url = URL.parse(address);
    if (url && ownSchemes.includes(url.protocol)) return answer({});
    const allowed =
      url !== null &&
      ['http:', 'ws:'].includes(url.protocol) &&
      isApprovedHost(url.hostname) &&
      url.port === approved.port;
    if (allowed) noteReleaseE2eDestination(`${url.hostname}:${url.port}`, 'allow');
    else noteReleaseE2eDestination(url ? url.hostname || url.protocol : 'invalid', 'cancel');
    answer({ cancel: !allowed });
  });
  if ('packagedFile' in appDocument) serveIndex(session, appDocument.packagedFile, origin);
}

/** The index page's own policy would keep it from the approved server. */
function serveIndex(session: Session, index: string, origin: string) {
  session.protocol.handle('file', async ({ url }) => {
    let path: string;
    try {
      path = fileURLToPath(url);
    } catch {
      return new Response('denied', { status: 400 });
    }
    if (path !== index) return net.fetch(url, { bypassCustomProtocolHandlers: true });
    const page = rewriteIndexCsp(await readFile(index, 'utf8'), origin);
    if (!page.ok) return new Response('csp', { status: 500 });
    return new Response(page.html, { headers: { 'content-type': 'text/html; charset=utf-8' } });
  });
}
