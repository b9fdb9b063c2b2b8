import type { Session } from 'electron';

type Headers = Record<string, string | string[]>;

/** Adds to a response's content policies that no page may frame it. A policy that speaks of frames already stays. */
export function withFrameAncestors(headers: Headers): Headers {
  const name = Object.keys(headers).find(key => key.toLowerCase() === 'content-security-policy');
  const policies = [headers[name ?? ''] ?? []].flat();
  const rule = "frame-ancestors 'none'";
  const guarded = policies.map(policy => (policy.includes('frame-ancestors') ? policy : `${policy}; ${rule}`));
  return { ...headers, [name ?? 'Content-Security-Policy']: guarded.length ? guarded : [rule] };
}

export function installDocumentFrameAncestors(session: Session) {
  session.webRequest.onHeadersReceived(({ responseHeaders = {} }, answer) =>
    answer({ responseHeaders: withFrameAncestors(responseHeaders) }),
  );
}
