import type { Session } from 'electron';
import { noteReleaseE2eDestination } from './releaseE2eDestinations.ts';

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
}
