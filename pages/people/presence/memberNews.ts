import type { CommunityRoster, LiveMemberListener } from '#communities/joined/communityServices.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { createFrameQueue } from '#core/realtime/frameQueue.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { plainName } from '#core/values/plainName.ts';
import { kept } from '#shell/kernel/kept.ts';
import { service } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { communityMembersService } from '../members/communityMembersService.ts';
import { toMemberStatus } from '../records/memberStatus.ts';
import { followCommunityPresence } from './followCommunityPresence.ts';
import { globalPresenceStore } from './globalPresenceStore.ts';

type Row = Readonly<Record<string, unknown>>;
type Status = WorkspaceMember['status'];
type News = readonly [userId: string, changes: Partial<WorkspaceMember>];

/** Somebody who signs out tells the backend at the same moment. */
const departureTime = 1_000;

/** Whom the signed-in person has blocked. Provided by the relations. */
export const ownBlocks = service<ReadableStore<readonly string[]>>('ownBlocks', createStore<readonly string[]>([]));

interface MemberNewsNeeds
  extends Pick<Shell, 'userId'>,
    Pick<ServiceBackend, 'getClient'>,
    Pick<CommunityRoster, 'listMembers'> {
  /** Of the signed-in person, as others may see it. */
  ownStatus: ReadableStore<Status>;
  blocked: ReadableStore<readonly string[]>;
}

/** The members of communities as they are at this moment. */
function createMemberNews({ userId, getClient, ownStatus, blocked, listMembers }: MemberNewsNeeds) {
  /** Who is in the communities that are open. */
  const presentIn = new Map<string, ReadonlyMap<string, Status>>();
  /** What the backend has told since somebody listens. A list may have been asked for before. */
  const told = new Map<string, Status>();
  /** The backend keeps from this person whether they are here, as after a block. They tell the community all the same. */
  const hidden = new Set<string>();
  let listeners = 0;

  const hide = (userId: string, isHidden: boolean) => void (isHidden ? hidden.add(userId) : hidden.delete(userId));

  function follow(communityId: string, listener: LiveMemberListener): () => void {
    const client = getClient();
    if (!client) return () => {};
    const queue = createFrameQueue<News>(news => {
      const changes = new Map<string, Partial<WorkspaceMember>>();
      for (const [id, one] of news) {
        const here = presentIn.get(communityId)?.get(id);
        // Whoever has just blocked somebody still finds them where they were, to let them in again.
        const isLeft = here && blocked.getSnapshot().includes(id);
        const status = hidden.has(id) ? !isLeft && 'offline' : here;
        changes.set(id, { ...changes.get(id), ...one, ...(status && { status }) });
      }
      listener.onChange(changes);
    });
    function take(row: Row): void {
      told.set(String(row.id), toMemberStatus(row.status));
      hide(String(row.id), !row.status);
      queue.add(toNews(row));
    }
    const departed = new Set<string>();
    let timer: ReturnType<typeof setTimeout> | undefined;

    /** People who have left may be elsewhere in the application: the backend knows. */
    async function askAboutDeparted(): Promise<void> {
      timer = undefined;
      const ids = [...departed];
      departed.clear();
      const { data } = await readByIds<Row>(ids, slice =>
        client!.from('profiles').select('id, status').in('id', slice),
      );
      if (presentIn.has(communityId)) data.forEach(take);
    }

    const leavePresence = followCommunityPresence(client, {
      communityId,
      userId,
      ownStatus,
      describeOwn() {
        const own = listener.getOwnMember();
        return { displayName: own?.displayName ?? '', avatarUrl: own?.avatarUrl ?? null };
      },
      onChange(next) {
        const before = presentIn.get(communityId);
        for (const id of before?.keys() ?? []) if (!next.has(id)) departed.add(id);
        presentIn.set(communityId, next);
        for (const [id, status] of next) if (before?.get(id) !== status) queue.add([id, {}]);
        listener.onPresent([...next.keys()]);
        if (departed.size) timer ??= setTimeout(askAboutDeparted, departureTime);
      },
    });
    const leaveProfiles = followProfiles(client, {
      onChange: take,
      onJoined(isReturn) {
        told.clear();
        if (isReturn) listener.onResync();
      },
    });
    listeners += 1;
    return () => {
      listeners -= 1;
      if (!listeners) told.clear();
      clearTimeout(timer);
      leavePresence();
      leaveProfiles();
      queue.stop();
      presentIn.delete(communityId);
    };
  }

  return {
    follow,
    async listMembers(communityId: string, userIds?: readonly string[]): ReturnType<CommunityRoster['listMembers']> {
      const answer = await listMembers(communityId, userIds);
      const present = presentIn.get(communityId);
      if (!answer.ok) return answer;
      for (const { userId, status, isHidden = false } of answer.data) {
        if (status && !told.has(userId)) hide(userId, isHidden);
      }
      const statusOf = (userId: string) =>
        hidden.has(userId) ? 'offline' : (present?.get(userId) ?? told.get(userId));
      // Without a status nobody knows their name either, and they have to be read again.
      const data = answer.data.map(one => ({ ...one, status: one.status && (statusOf(one.userId) ?? one.status) }));
      return { ok: true, data };
    },
  } satisfies CommunityRoster;
}

export const memberNews = kept('memberNews', ({ use, userId }) =>
  createMemberNews({
    userId,
    getClient: serviceBackend.getClient,
    listMembers: communityMembersService.listMembers,
    blocked: use(ownBlocks),
    ownStatus: deriveStore({ presence: use(globalPresenceStore) }, ({ presence }) => presence.publicStatus),
  }),
);

/** Only what the row knows. */
function toNews({ id, status, status_text, display_name, username, avatar_url }: Row): News {
  return [
    String(id),
    {
      ...(typeof status === 'string' && { status: toMemberStatus(status) }),
      ...(typeof display_name === 'string' && { displayName: plainName(display_name) }),
      ...(typeof username === 'string' && { username }),
      ...(avatar_url !== undefined && { avatarUrl: typeof avatar_url === 'string' ? avatar_url : undefined }),
      ...(status_text !== undefined && { statusText: status_text ? String(status_text) : 'Member' }),
    },
  ];
}
