import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';

interface PlacedCalls {
  /** By the id of the message that follows them. */
  readonly before: ReadonlyMap<string, readonly DirectCallRecord[]>;
  /** After the newest message. */
  readonly last: readonly DirectCallRecord[];
}

const nowhere: PlacedCalls = { before: new Map(), last: [] };

/** Puts each call between the messages that were written before and after it. Both begin with the oldest. */
export function placeCalls(
  calls: readonly DirectCallRecord[],
  messages: readonly WorkspaceMessage[],
  { hasOlder, hasNewer }: { hasOlder: boolean; hasNewer: boolean },
): PlacedCalls {
  if (!calls.length) return nowhere;
  const before = new Map<string, DirectCallRecord[]>();
  const last: DirectCallRecord[] = [];
  for (const call of calls) {
    const at = messages.findIndex(message => Date.parse(message.createdAt) > Date.parse(call.startedAt));
    // Where messages are still to come, nobody knows yet between which ones it stands.
    if (at === -1 ? hasNewer : at === 0 && hasOlder) continue;
    const next = messages[at];
    if (next) before.set(next.id, [...(before.get(next.id) ?? []), call]);
    else last.push(call);
  }
  return { before, last };
}
