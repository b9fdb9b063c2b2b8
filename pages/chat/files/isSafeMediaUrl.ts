const ownHosts = ['localhost', '127.0.0.1'];

/** Whether a page may load a picture or video from there. */
export function isSafeMediaUrl(url: string | null | undefined): boolean {
  const address = URL.parse(url?.trim() ?? '');
  if (!address) return false;
  const { protocol, hostname, pathname } = address;
  if (protocol === 'data:') return /^(image|video|audio)\//i.test(pathname);
  return ['https:', 'blob:'].includes(protocol) || (protocol === 'http:' && ownHosts.includes(hostname));
}
