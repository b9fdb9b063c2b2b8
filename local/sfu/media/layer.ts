import { stepsAhead } from '../transport/rtpHeader.ts';

/** Further back nothing is asked for again: the picture has moved on. */
const longestWait = 1000;
const mostTries = 8;

export type Layer = ReturnType<typeof createLayer>;

/** One stream of packets. A track with pictures in several sizes sends one for each, numbered from the smallest. */
export function createLayer(source: number, level: number, firstSequence: number) {
  const missing = new Map<number, number>();
  let last = firstSequence;
  let rounds = 0;
  let received = 0;
  let lastPacketAt = 0;
  let senderReport = { seen: 0, at: 0 };
  const before = { expected: 0, received: 0 };

  return {
    source,
    level,
    arrivedWithin: (milliseconds: number) => Date.now() - lastPacketAt < milliseconds,
    count(sequence: number) {
      received++;
      lastPacketAt = Date.now();
      const step = stepsAhead(sequence, last);
      if (step <= 0) return void missing.delete(sequence);
      // More at once is no loss but another beginning.
      if (step < 200) for (let gap = 1; gap < step; gap++) missing.set((last + gap) & 0xffff, 0);
      if (sequence < last) rounds++;
      last = sequence;
    },
    /** What is worth asking for once more. */
    takeMissing(): number[] {
      for (const [sequence, tries] of missing) {
        if (tries >= mostTries || stepsAhead(last, sequence) > longestWait) missing.delete(sequence);
        else missing.set(sequence, tries + 1);
      }
      return [...missing.keys()];
    },
    noteSenderReport(report: Buffer) {
      senderReport = { seen: report.readUInt32BE(10), at: Date.now() };
    },
    /** Since the last time. */
    report(): { block: Buffer; loss: number } {
      const expected = rounds * 0x10000 + last - firstSequence + 1;
      const due = expected - before.expected;
      const loss = due > 0 ? Math.max(0, due - (received - before.received)) / due : 0;
      Object.assign(before, { expected, received });
      const block = Buffer.alloc(24);
      block.writeUInt32BE(source);
      block.writeUInt32BE(Math.min(0x7fffff, Math.max(0, expected - received)), 4);
      block[4] = Math.floor(loss * 255);
      block.writeUInt32BE(((rounds << 16) | last) >>> 0, 8);
      if (senderReport.at) {
        block.writeUInt32BE(senderReport.seen, 16);
        block.writeUInt32BE(Math.round((Date.now() - senderReport.at) * 65.536), 20);
      }
      return { block, loss };
    },
  };
}
