import { useEffect, useMemo, useState } from 'react';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { messageExtrasService } from '#chat/messages/messageExtrasService.ts';
import type { PollRecord } from '#chat/polls/pollRecord.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';

/** The same messages with their polls. These follow the texts, and stay while they can't be read anew. */
export function usePolls(said: readonly WorkspaceMessage[]): readonly WorkspaceMessage[] {
  const [polls, setPolls] = useState<Readonly<Record<string, PollRecord>>>({});
  useEffect(() => {
    let isCurrent = true;
    void messageExtrasService.list(said.map(({ id }) => id)).then(extras => {
      if (!extras.ok) return;
      const found = [...extras.data].flatMap(([id, { poll }]) => (poll ? [[id, poll] as const] : []));
      // The very same record tells its card that nothing has changed while somebody votes.
      if (isCurrent) setPolls(known => reuseKnown(known, { ...known, ...Object.fromEntries(found) }));
    });
    return () => {
      isCurrent = false;
    };
  }, [said]);
  return useMemo(
    () =>
      said.map(message =>
        polls[message.id] && !message.deletedAt ? { ...message, poll: polls[message.id] } : message,
      ),
    [said, polls],
  );
}
