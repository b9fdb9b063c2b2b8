/** For screens that others may see: the first letter and the domain. */
export function maskEmailAddress(address: string | null | undefined): string {
  const [name = '', domain] = (address ?? '').trim().split('@');
  return domain ? `${name.charAt(0) || '*'}***@${domain}` : '—';
}
