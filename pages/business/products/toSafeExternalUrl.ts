/** Addresses of somebody's own machine or network. */
const privateNames = /^(localhost|.*\.localhost|.*\.local|\[::1?\]|\[f[cd].*|\[fe[89ab].*)$/;

function isPrivateAddress(host: string): boolean {
  const parts = /^(\d+)\.(\d+)\.\d+\.\d+$/.exec(host);
  if (!parts) return false;
  const [first, second] = parts.slice(1).map(Number) as [number, number];
  if ([0, 10, 127].includes(first) || first >= 224) return true;
  if (first === 172) return second >= 16 && second <= 31;
  if (first === 100) return second >= 64 && second <= 127;
  return (first === 169 && second === 254) || (first === 192 && second === 168);
}

/** An address on the web that everybody can be sent to, or null. */
export function toSafeExternalUrl(value: unknown): string | null {
  const url = typeof value === 'string' && value.trim() ? URL.parse(value) : null;
  if (url?.protocol !== 'https:' || url.username || url.password || !url.hostname) return null;
  const host = url.hostname.toLowerCase();
  const isPublic = host.startsWith('[') || host.includes('.');
  return isPublic && !privateNames.test(host) && !isPrivateAddress(host) ? url.href : null;
}
