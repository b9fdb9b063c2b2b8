import { headerExtensions } from '../media/clientMedia.ts';
import type { Offer, Section } from './readOffer.ts';

/** What the server sends in a section. */
export interface Sending {
  readonly stream: string;
  readonly track: string;
  readonly source: number;
}

export interface ServerAddress {
  readonly name: string;
  readonly password: string;
  readonly fingerprint: string;
  readonly candidate: string;
}

/** `send` says what goes into a section in which the client wants to receive. */
export function writeAnswer(
  offer: Offer,
  address: ServerAddress,
  send: (section: Section) => Sending | undefined,
): string {
  const accepted = offer.sections.filter(({ isRejected }) => !isRejected).map(({ mid }) => mid);
  const head = [
    'v=0',
    `o=- ${Date.now()} 2 IN IP4 127.0.0.1`,
    's=-',
    't=0 0',
    'a=ice-lite',
    `a=group:BUNDLE ${accepted.join(' ')}`,
    'a=msid-semantic: WMS *',
  ];
  const sections = offer.sections.flatMap(section => writeSection(section, address, send));
  return `${[...head, ...sections].join('\r\n')}\r\n`;
}

function writeSection(
  section: Section,
  address: ServerAddress,
  send: (section: Section) => Sending | undefined,
): string[] {
  const { kind, mid, isRejected, codec } = section;
  const port = isRejected ? 0 : 9;
  const isData = kind === 'application';
  const head = [
    isData
      ? `m=application ${port} UDP/DTLS/SCTP webrtc-datachannel`
      : `m=${kind} ${port} UDP/TLS/RTP/SAVPF ${codec.payloadType}`,
    'c=IN IP4 0.0.0.0',
    `a=mid:${mid}`,
  ];
  if (isRejected) return isData ? head : [...head, 'a=inactive', ...codec.lines];
  const way = [
    `a=ice-ufrag:${address.name}`,
    `a=ice-pwd:${address.password}`,
    `a=fingerprint:sha-256 ${address.fingerprint}`,
    // With the other role the client would have to open the connection; ours does.
    'a=setup:active',
    `a=candidate:${address.candidate}`,
    'a=end-of-candidates',
  ];
  if (isData) return [...head, ...way, 'a=sctp-port:5000', 'a=max-message-size:65536'];
  return [
    ...head,
    ...way,
    'a=rtcp-mux',
    'a=rtcp-rsize',
    ...codec.lines,
    ...writeExtensions(section),
    ...writeMedia(section, send),
  ];
}

const writeExtensions = ({ extensions }: Section): string[] =>
  Object.values(headerExtensions)
    .filter(address => extensions.has(address))
    .map(address => `a=extmap:${extensions.get(address)} ${address}`);

function writeMedia(section: Section, send: (section: Section) => Sending | undefined): string[] {
  const { isSending, layerNames } = section;
  if (isSending && layerNames.length === 0) return ['a=recvonly'];
  if (isSending) {
    return ['a=recvonly', ...layerNames.map(name => `a=rid:${name} recv`), `a=simulcast:recv ${layerNames.join(';')}`];
  }
  const sending = send(section);
  if (!sending) return ['a=inactive'];
  const { stream, track, source } = sending;
  return ['a=sendonly', `a=msid:${stream} ${track}`, `a=ssrc:${source} cname:${stream}`];
}
