const ownHosts = ['localhost', '127.0.0.1'];

/**
 * Whether the page may load a picture, film or sound from there. Everybody stores addresses that others then load: one of
 * a file could name a foreign machine, to which the system would offer the reader's sign-in.
 */
export function isSafeMediaUrl(url: string | null | undefined): boolean {
  if (!url?.trim()) return false;
  const page = globalThis.document?.baseURI;
  const address = URL.parse(url.trim(), page);
  if (!address) return false;
  const { protocol, hostname, pathname, href } = address;
  if (protocol === 'data:') return /^(image|video|audio)\//i.test(pathname);
  if (['https:', 'blob:'].includes(protocol) || (protocol === 'http:' && ownHosts.includes(hostname))) return true;
  // What came with the application lies beside its page, which is a file once it is installed.
  return page !== undefined && href.startsWith(new URL('.', page).href);
}
