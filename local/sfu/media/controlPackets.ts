/** Kinds of packets that report about media, as RTCP numbers them. */
const kind = { senderReport: 200, receiverReport: 201, mediaFeedback: 205, pictureFeedback: 206 };

/** What a client reports about the media that it sends and receives. */
export interface ControlListener {
  /** What the clock of a sent track showed, so that its sound and picture can be played together. */
  onSenderReport(source: number, report: Buffer): void;
  /** From 0 to 1. */
  onLoss(source: number, share: number): void;
  onMissing(source: number, sequences: number[]): void;
  onPictureNeeded(source: number): void;
}

/** Several packets may stand behind one another. */
export function readControl(packets: Buffer, listener: ControlListener): void {
  for (let at = 0; at + 8 <= packets.length; ) {
    const end = at + 4 + 4 * packets.readUInt16BE(at + 2);
    if (end > packets.length) return;
    readOne(packets.subarray(at, end), listener);
    at = end;
  }
}

function readOne(packet: Buffer, listener: ControlListener): void {
  const type = packet[1];
  const format = packet[0]! & 31;
  if (type === kind.senderReport) listener.onSenderReport(packet.readUInt32BE(4), packet);
  if (type === kind.senderReport || type === kind.receiverReport) {
    const first = type === kind.senderReport ? 28 : 8;
    for (let block = first; block < first + 24 * format; block += 24) {
      listener.onLoss(packet.readUInt32BE(block), packet[block + 4]! / 256);
    }
  }
  if (type === kind.mediaFeedback && format === 1) listener.onMissing(packet.readUInt32BE(8), readMissing(packet));
  if (type === kind.pictureFeedback && format === 1) listener.onPictureNeeded(packet.readUInt32BE(8));
  if (type === kind.pictureFeedback && format === 4) listener.onPictureNeeded(packet.readUInt32BE(12));
}

/** Each entry names one packet, and with a bit each the sixteen after it. */
function readMissing(packet: Buffer): number[] {
  const missing: number[] = [];
  for (let at = 12; at < packet.length; at += 4) {
    const first = packet.readUInt16BE(at);
    const more = packet.readUInt16BE(at + 2);
    missing.push(first);
    for (let bit = 0; bit < 16; bit++) if ((more >> bit) & 1) missing.push((first + bit + 1) & 0xffff);
  }
  return missing;
}

function writeFeedback(type: number, format: number, source: number, body = Buffer.alloc(0)): Buffer {
  const head = Buffer.from([128 | format, type, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0]);
  head.writeUInt16BE(2 + body.length / 4, 2);
  head.writeUInt32BE(source, 8);
  return Buffer.concat([head, body]);
}

export const askForPicture = (source: number): Buffer => writeFeedback(kind.pictureFeedback, 1, source);

export function askAgainFor(source: number, sequences: number[]): Buffer {
  const body = Buffer.alloc(4 * sequences.length);
  for (const [index, sequence] of sequences.entries()) body.writeUInt16BE(sequence, 4 * index);
  return writeFeedback(kind.mediaFeedback, 1, source, body);
}

/** Passes a sender's report on, as if the media had begun here. */
export function writeSenderReport(report: Buffer, source: number, timeShift: number): Buffer {
  const own = Buffer.from(report.subarray(0, 28));
  own[0] = 128;
  own.writeUInt16BE(6, 2);
  own.writeUInt32BE(source, 4);
  own.writeUInt32BE((report.readUInt32BE(16) + timeShift) >>> 0, 16);
  return own;
}

/** Tells a sender what arrived, and how many bits a second it may send. */
export function writeReceiverReport(blocks: Buffer[], sources: number[], bitrate: number): Buffer {
  const head = Buffer.from([128 | blocks.length, kind.receiverReport, 0, 1 + 6 * blocks.length, 0, 0, 0, 1]);
  const exponent = Math.max(0, Math.ceil(Math.log2(bitrate)) - 18);
  const mantissa = bitrate >> exponent;
  const estimate = Buffer.alloc(8 + 4 * sources.length);
  estimate.write('REMB');
  estimate[4] = sources.length;
  estimate[5] = (exponent << 2) | (mantissa >> 16);
  estimate.writeUInt16BE(mantissa & 0xffff, 6);
  for (const [index, source] of sources.entries()) estimate.writeUInt32BE(source, 8 + 4 * index);
  return Buffer.concat([head, ...blocks, writeFeedback(kind.pictureFeedback, 15, 0, estimate)]);
}
