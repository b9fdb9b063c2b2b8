import { useEffect, useMemo, useState } from 'react';
import { pauseAfterFailure } from '#chat/history/extrasLoader.ts';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { messageExtrasService } from '#chat/messages/messageExtrasService.ts';
import type { PollRecord } from '#chat/polls/pollRecord.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';

/** The same messages with their polls. These follow the texts, and stay while they can't be read anew. */
export function usePolls(said: readonly WorkspaceMessage[]): readonly WorkspaceMessage[] {
  const [polls, setPolls] = useState<Readonly<Record<string, PollRecord>>>({});
  useEffect(() => {
    let isCurrent = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    async function read(): Promise<void> {
      const extras = await messageExtrasService.list(said.map(({ id }) => id));
      if (!extras.ok) {
        if (isCurrent) timer = setTimeout(read, pauseAfterFailure);
        return;
      }
      const found = [...extras.data].flatMap(([id, { poll }]) => (poll ? [[id, poll] as const] : []));
      const news = Object.fromEntries(found);
      // Where many write, the next texts come before the polls of the last ones. The very same record tells its card that
      // nothing has changed while somebody votes.
      setPolls(known => reuseKnown(known, isCurrent ? { ...known, ...news } : { ...news, ...known }));
    }
    void read();
    return () => {
      isCurrent = false;
      clearTimeout(timer);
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
