/*
 * Narrows the content security policy in a page's meta element to local sources and adds the given
 * backend. The policy is decoded, changed directive by directive, checked for wildcards and
 * encoded again. A refusal at any step hands back the page as it came.
 */
import { isLoopback } from '../contract/links/loopback.ts';

export type CspRewrite =
  | { ok: true; code: 'CSP_LOOPBACK_SCOPED'; html: string }
  | {
      ok: false;
      code:
        | 'REMOTE_FORBIDDEN'
        | 'CSP_META_MISSING'
        | 'CSP_CONNECT_MISSING'
        | 'CSP_IMG_MISSING'
        | 'CSP_MEDIA_MISSING'
        | 'CSP_WILDCARD';
      html: string;
    };

const policyElement = /(<meta\s+http-equiv="Content-Security-Policy"\s+content=")([^"]*)"/i;
const localSource = /^(?:'self'|data:|blob:|(?:http|ws):\/\/(?:127\.0\.0\.1|localhost).*)$/;

/** The index page for a verification run: it reaches the backend on this machine and nothing else outside itself. */
export function rewriteIndexCsp(html: string, origin: string): CspRewrite {
  const refuse = (code: Exclude<CspRewrite['code'], 'CSP_LOOPBACK_SCOPED'>) => ({ ok: false as const, code, html });
  // Text that is no address makes URL throw here, so the caller gets an exception and not a
  // refusal.
  const url = new URL(origin);
  if (!isLoopback(url)) return refuse('REMOTE_FORBIDDEN');
  const content = policyElement.exec(html)?.[2];
  if (content === undefined) return refuse('CSP_META_MISSING');

  // Apostrophes are decoded first because the patterns below look for plain 'self'. The removed
  // directive asks the browser to turn http addresses into https ones.
  let policy = content.replaceAll('&#39;', "'").replace(/;?\s*upgrade-insecure-requests/gi, '');
  for (const [name, missing, ...added] of [
    ['connect-src', 'CSP_CONNECT_MISSING', url.origin, `ws://${url.host}`],
    ['img-src', 'CSP_IMG_MISSING', url.origin],
    ['media-src', 'CSP_MEDIA_MISSING', url.origin],
  ] as const) {
    const directive = new RegExp(`${name}\\s([^;]*)`, 'i');
    const sources = directive.exec(policy)?.[1];
    if (sources === undefined) return refuse(missing);
    // A source 'none' is dropped as well, which matters because it has no effect beside other
    // sources.
    const kept = sources.split(/\s+/).filter(source => localSource.test(source));
    // A function as replacement keeps dollar signs in the sources from being read as patterns.
    policy = policy.replace(directive, () => [name, ...kept, ...added].join(' '));
  }
  policy = policy.replace(/script-src\s[^;]*/i, "script-src 'self'");
  if (/['"\s]\*/.test(policy)) return refuse('CSP_WILDCARD');

  // Ampersands go first, or those of the new entities would be encoded a second time.
  const encoded = policy.replaceAll('&', '&amp;').replaceAll("'", '&#39;').replaceAll('"', '&quot;');
  return {
    ok: true,
    code: 'CSP_LOOPBACK_SCOPED',
    html: html.replace(policyElement, (_element, opening) => `${opening}${encoded}"`),
  };
}
