import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { findMember } from '#people/members/useMember.ts';
import { kept } from '#shell/kernel/kept.ts';
import { service } from '#shell/kernel/service.ts';
import type { ActiveVoiceRoom, VoicePerson } from '#shell/navigation/badgeFacts.ts';

export interface VoicePresence {
  /** What the backend knows of each channel. Some tell names only. */
  readonly occupancy: ReadonlyMap<
    string,
    {
      readonly participantCount: number;
      readonly participantNames?: readonly string[];
      readonly participants?: readonly VoicePerson[];
    }
  >;
  /** The room that the person is in, also while the connection is coming back. */
  readonly own: { readonly channelId: string; readonly participants: readonly VoicePerson[] } | null;
}

/** Provided by the voice rooms: who is in them. */
export const voicePresence = service<ReadableStore<VoicePresence>>(
  'voicePresence',
  createStore({ occupancy: new Map(), own: null }),
);

export const visibleVoiceRooms = kept('visibleVoiceRooms', ({ use, userId }) => {
  let known: readonly ActiveVoiceRoom[] = [];
  /** The media server may know people by another name than their communities. */
  const nameMembers = (room: ActiveVoiceRoom): ActiveVoiceRoom => ({
    ...room,
    participants: room.participants.map(person => ({
      ...person,
      name: findMember(use, person.identity)?.displayName || person.name,
    })),
  });
  return deriveStore({ communities: use(communityStore), voice: use(voicePresence) }, ({ communities, voice }) => {
    // Somebody speaks all the time: whoever shows another room mustn't be drawn anew for it.
    known = reuseKnown(known, getVisibleRooms(communities, userId, voice).map(nameMembers));
    return known;
  });
});

/** The voice channels with people in them, across all communities. */
export const getVisibleRooms = (
  communities: readonly WorkspaceCommunity[],
  userId: string,
  voice: VoicePresence,
): readonly ActiveVoiceRoom[] =>
  communities.flatMap(community => {
    const access = getCommunityAccess(userId, community);
    return listWorkspaceChannels(community).flatMap(channel => {
      if (channel.type !== 'voice' || !canViewChannel(access, channel)) return [];
      const room = findPeople(channel, voice);
      const participants = access.canViewMemberList ? room.participants : [];
      return room.participantCount > 0
        ? [{ ...room, participants, communityId: community.id, channelId: channel.id }]
        : [];
    });
  });

function findPeople(
  { id }: WorkspaceChannel,
  { occupancy, own }: VoicePresence,
): Pick<ActiveVoiceRoom, 'participantCount' | 'participants'> {
  // What the backend knows of it is older.
  if (own?.channelId === id) {
    return { participantCount: own.participants.length, participants: own.participants };
  }
  const known = occupancy.get(id);
  const participantCount = known?.participantCount ?? 0;
  const named = (known?.participantNames ?? [])
    .slice(0, participantCount)
    .map((name, index) => ({ identity: [id, index, name].join(':'), name }));
  const participants = known?.participants?.length ? known.participants : named;
  return { participantCount, participants };
}
