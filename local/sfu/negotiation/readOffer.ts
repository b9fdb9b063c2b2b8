interface Codec {
  readonly payloadType: number;
  /** What the offer says of it, to be repeated in the answer. */
  readonly lines: readonly string[];
}

/** One stream of media in an offer, or the data. */
export interface Section {
  readonly mid: string;
  readonly kind: 'audio' | 'video' | 'application';
  readonly isRejected: boolean;
  /** The client sends here. In the others it wants to receive. */
  readonly isSending: boolean;
  /** The client's own name for what it sends. */
  readonly trackId: string;
  readonly codec: Codec;
  /** The client's numbers for header extensions. */
  readonly extensions: ReadonlyMap<string, number>;
  /** Names of the sizes in which it sends a picture, the smallest first. */
  readonly layerNames: readonly string[];
}

export interface Offer {
  readonly name: string;
  readonly fingerprint: string;
  readonly sections: readonly Section[];
}

const usedFeedback = /^(goog-remb|ccm fir|nack|nack pli)$/;

const readAll = (text: string, key: string): string[] =>
  text
    .split(/\r?\n/)
    .filter(line => line.startsWith(`a=${key}:`))
    .map(line => line.slice(key.length + 3));

export function readOffer(sdp: string): Offer {
  const [, ...sections] = sdp.split(/\r?\n(?=m=)/);
  return {
    name: readAll(sdp, 'ice-ufrag')[0] ?? '',
    fingerprint: (readAll(sdp, 'fingerprint')[0] ?? '').replace(/^sha-256 /i, '').toUpperCase(),
    sections: sections.map(readSection),
  };
}

function readSection(text: string): Section {
  const [, kind, port] = /^m=(\w+) (\d+)/.exec(text) ?? [];
  return {
    mid: readAll(text, 'mid')[0] ?? '',
    kind: kind as Section['kind'],
    isRejected: port === '0',
    isSending: /^a=send(only|recv)/m.test(text),
    trackId: readAll(text, 'msid')[0]?.split(' ')[1] ?? '',
    codec: readCodec(text, kind === 'video' ? 'VP8/' : 'opus/'),
    extensions: new Map(readAll(text, 'extmap').map(line => [line.split(' ')[1]!, Number.parseInt(line, 10)])),
    layerNames:
      readAll(text, 'simulcast')[0]
        ?.replace(/^send /, '')
        .split(';') ?? [],
  };
}

/** All clients speak one codec for sound and one for pictures, so that nothing has to be translated. */
function readCodec(text: string, name: string): Codec {
  const [type = '', description] =
    readAll(text, 'rtpmap')
      .map(line => line.split(' '))
      .find(([, codec]) => codec?.startsWith(name)) ?? [];
  const of = (key: string) => readAll(text, key).filter(line => line.startsWith(`${type} `));
  const feedback = of('rtcp-fb').filter(line => usedFeedback.test(line.slice(type.length + 1)));
  return {
    payloadType: Number(type),
    lines: [
      `a=rtpmap:${type} ${description}`,
      ...of('fmtp').map(line => `a=fmtp:${line}`),
      ...feedback.map(line => `a=rtcp-fb:${line}`),
    ],
  };
}
