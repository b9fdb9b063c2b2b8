import { BlockList, isIPv4, isIPv6 } from 'node:net';
import { normalizeExternalUrl } from '../contract/links/externalUrl.ts';

const reserved = new BlockList();
for (const range of [
  '0.0.0.0/8',
  '10.0.0.0/8',
  '100.64.0.0/10',
  '127.0.0.0/8',
  '169.254.0.0/16',
  '172.16.0.0/12',
  '192.168.0.0/16',
  '198.18.0.0/15',
  '224.0.0.0/3',
]) {
  const [network = '', prefix] = range.split('/');
  reserved.addSubnet(network, Number(prefix), 'ipv4');
}
const global = new BlockList();
global.addSubnet('2000::', 3, 'ipv6');

const privateName = /(?:^|\.)(?:localhost|localdomain|local|internal|intranet|corp|lan|home|onion)$/i;

/** Whether a web address names a host of the public internet, as far as its text tells. */
export function isPublicAddress(url: string): boolean {
  const address = normalizeExternalUrl(url);
  if (!address) return false;
  const host = new URL(address).hostname.replace(/^\[|\]$/g, '').replace(/\.$/, '');
  if (isIPv4(host)) return !reserved.check(host, 'ipv4');
  if (isIPv6(host)) return global.check(host, 'ipv6');
  return host.includes('.') && !privateName.test(host);
}
