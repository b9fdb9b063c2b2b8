import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createListeners } from '#core/state/listeners.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { followOwnRoom, type OwnRoom } from './followOwnRoom.ts';
import { openVisitChannels } from './visitChannels.ts';

/** Lets the others of a community know when the person enters or leaves a voice room, and tells when others do so. */
export const roomVisits = kept('roomVisits', ({ use, userId }) => {
  const { selection } = use(communityStore);
  const heard = createListeners<string>();
  return {
    /** The listener is told the community. */
    subscribe: heard.add,

    start(): (() => void) | undefined {
      const client = serviceBackend.getClient();
      if (!client) return undefined;
      const communityIds = createStore<readonly string[]>([]);
      const channels = openVisitChannels(client, communityIds, heard.tell);
      let own: OwnRoom | undefined;

      function settle(): void {
        const { community } = selection.getSnapshot();
        const hasRooms = listWorkspaceChannels(community).some(({ type }) => type === 'voice');
        // Visitors of a public community are told nothing.
        const isTold = hasRooms && getCommunityAccess(userId, community).isMember;
        const wanted = [isTold ? community.id : '', own?.communityId ?? ''];
        communityIds.set([...new Set(wanted.filter(Boolean))]);
      }
      function sayGoodbye(): void {
        if (own?.communityId) channels.tell(own.communityId);
      }
      const stops = [
        selection.subscribe(settle),
        followOwnRoom(use(voiceSession), now => {
          const isElsewhere = now?.channelId !== own?.channelId;
          if (isElsewhere) sayGoodbye();
          own = now;
          settle();
          if (now?.communityId && (isElsewhere || speaksForRoom(now))) channels.tell(now.communityId);
        }),
      ];
      addEventListener('pagehide', sayGoodbye, { capture: true });
      settle();
      return () => {
        removeEventListener('pagehide', sayGoodbye, { capture: true });
        for (const stop of stops) stop();
        sayGoodbye();
        channels.stop();
      };
    },
  };
});

/** Whose computer vanishes can't say so. One of those who are left does, and not all of them. */
const speaksForRoom = ({ participants }: OwnRoom) =>
  participants.toSorted((one, other) => one.identity.localeCompare(other.identity))[0]?.isLocal;
