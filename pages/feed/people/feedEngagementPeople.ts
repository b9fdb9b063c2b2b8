import { messageReactionService } from '#chat/messages/messageReactionService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { inParts } from '#core/values/inParts.ts';
import { kept } from '#shell/kernel/kept.ts';

interface EngagedPerson {
  readonly userId: string;
  readonly displayName: string;
  /** Of a reaction. */
  readonly emoji?: string | undefined;
}

/** The latest to react to a post and to comment on it. */
interface FeedEngagementPreview {
  readonly reaction: readonly EngagedPerson[];
  readonly comment: readonly EngagedPerson[];
}

interface EngagementPeople extends ReadableStore<ReadonlyMap<string, FeedEngagementPreview>> {
  /**
   * Asks again only when `state`, the post's reactions and comments, is another one than the last time, or when that
   * couldn't be answered.
   */
  look(messageId: string, state: string): void;
  /** Asks again once a change is stored that the card has shown before. */
  renew(messageId: string): void;
}

const idsPerRequest = 100;

/** The faces beside the numbers below posts. Cards ask one by one as they come into view, and are answered together. */
function createEngagementPeople({
  listFeedEngagementPeople,
}: Pick<typeof messageReactionService, 'listFeedEngagementPeople'>): EngagementPeople {
  const people = createStore<ReadonlyMap<string, FeedEngagementPreview>>(new Map());
  const asked = new Map<string, string>();
  let waiting = new Set<string>();

  async function readWaiting(): Promise<void> {
    await null;
    const ids = [...waiting];
    waiting = new Set();
    for (const slice of inParts(ids, idsPerRequest)) {
      const answer = await listFeedEngagementPeople(slice);
      if (!answer.ok) {
        for (const id of slice) asked.delete(id);
        continue;
      }
      const rows = Map.groupBy(answer.data, row => row.message_id);
      const found = slice.map((id): [string, FeedEngagementPreview] => {
        const of = (kind: 'reaction' | 'comment') =>
          (rows.get(id) ?? [])
            .filter(row => row.kind === kind)
            .map(row => ({
              userId: row.user_id,
              displayName: row.display_name,
              emoji: row.reaction_emoji ?? undefined,
            }));
        return [id, { reaction: of('reaction'), comment: of('comment') }];
      });
      people.update(known => new Map([...known, ...found]));
    }
  }

  function renew(messageId: string): void {
    waiting.add(messageId);
    if (waiting.size === 1) void readWaiting();
  }

  return {
    getSnapshot: people.getSnapshot,
    subscribe: people.subscribe,
    look(messageId, state) {
      if (asked.get(messageId) === state) return;
      asked.set(messageId, state);
      renew(messageId);
    },
    renew,
  };
}

export const feedEngagementPeople = kept('feedEngagementPeople', () => createEngagementPeople(messageReactionService));
