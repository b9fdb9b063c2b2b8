import type { SupabaseClient } from '@supabase/supabase-js';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { inParts } from '#core/values/inParts.ts';
import type { ReactionSummary } from '../../messages/channelMessage.ts';
import type { MessageReactionService } from '../../messages/messageReactionService.ts';

interface ReactionWatch {
  scope: string;
  /** The messages on screen, asked for at each use. */
  getMessageIds(): readonly string[];
  /** Somebody has reacted to another message. */
  onHidden(messageId: string): void;
  onSummaries(messageIds: readonly string[], summaries: readonly ReactionSummary[]): void;
}

/** People often react to the same message at the same moment. */
const gatheringTime = 120;
const idsPerRequest = 100;
let subscriptions = 0;

/** The backend only tells that reactions have changed: their counts, which differ for each reader, are asked for. */
export function subscribeReactionSummaries(
  client: SupabaseClient,
  { listSummaries }: Pick<MessageReactionService, 'listSummaries'>,
  { scope, getMessageIds, onHidden, onSummaries }: ReactionWatch,
): () => void {
  const waiting = new Set<string>();
  let isBusy = false;
  let isOpen = true;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function queue(ids: readonly string[]): void {
    for (const id of ids) waiting.add(id);
    if (isBusy || !waiting.size) return;
    isBusy = true;
    timer = setTimeout(flush, gatheringTime);
  }

  async function flush(): Promise<void> {
    while (isOpen && waiting.size) {
      const shown = new Set(getMessageIds());
      const ids = [...waiting].filter(id => shown.has(id));
      waiting.clear();
      for (const slice of inParts(ids, idsPerRequest)) {
        if (!isOpen) break;
        // What was read a moment ago doesn't know of this change yet.
        const answer = await listSummaries(slice, { fresh: true });
        if (isOpen && answer.ok) onSummaries(slice, answer.data);
      }
    }
    isBusy = false;
  }

  const onActivity = ({ new: row }: { new: { message_id?: string } }) => {
    const id = row.message_id;
    if (!id) return;
    if (getMessageIds().includes(id)) queue([id]);
    else onHidden(id);
  };
  const leave = keepChannel(client, {
    name: `community-reactions:${scope}:${++subscriptions}`,
    listen: channel =>
      void channel.on(
        'postgres_changes',
        { event: '*', schema: 'public', table: 'message_reaction_activity' },
        onActivity,
      ),
    onJoined: (_, isReturn) => isReturn && queue(getMessageIds()),
  });
  return () => {
    isOpen = false;
    waiting.clear();
    clearTimeout(timer);
    leave();
  };
}
