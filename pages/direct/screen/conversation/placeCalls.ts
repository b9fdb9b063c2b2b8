import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';

export interface PlacedCall {
  readonly call: DirectCallRecord;
  /** Nothing before it happened on its day. */
  readonly startsDay: boolean;
}

interface PlacedCalls {
  /** By the id of the message that follows them. */
  readonly before: ReadonlyMap<string, readonly PlacedCall[]>;
  /** After the newest message. */
  readonly last: readonly PlacedCall[];
}

const nowhere: PlacedCalls = { before: new Map(), last: [] };

export const isSameDay = (one: string | undefined, other: string): boolean =>
  one !== undefined && new Date(one).toDateString() === new Date(other).toDateString();

/** Puts each call between the messages that were written before and after it. Both begin with the oldest. */
export function placeCalls(
  calls: readonly DirectCallRecord[],
  messages: readonly Pick<WorkspaceMessage, 'id' | 'createdAt'>[],
  { hasOlder, hasNewer }: { hasOlder: boolean; hasNewer: boolean },
): PlacedCalls {
  if (!calls.length) return nowhere;
  const before = new Map<string, PlacedCall[]>();
  const last: PlacedCall[] = [];
  for (const call of calls) {
    const at = messages.findIndex(message => Date.parse(message.createdAt) > Date.parse(call.startedAt));
    // Where messages are still to come, nobody knows yet between which ones it stands.
    if (at === -1 ? hasNewer : at === 0 && hasOlder) continue;
    const next = messages[at];
    const beside = next ? (before.get(next.id) ?? []) : last;
    const previous = beside.at(-1)?.call.startedAt ?? messages[(next ? at : messages.length) - 1]?.createdAt;
    beside.push({ call, startsDay: !isSameDay(previous, call.startedAt) });
    if (next) before.set(next.id, beside);
  }
  return { before, last };
}
