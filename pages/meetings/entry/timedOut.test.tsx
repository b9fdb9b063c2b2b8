import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createCommunityReader } from '#communities/community/communityReader.ts';
import { communityReader } from '#communities/joined/communityServices.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { createStore } from '#core/state/store.ts';
import { meeting_rooms } from '#local/backend/modules/meetings/rooms.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { MeetingRoomDoor } from '../rooms/MeetingRoomDoor.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import { EntryScreen } from './EntryScreen.tsx';
import { meetingInviteNavigationService } from './meetingInviteNavigationService.ts';
import { MeetingStatusSurface } from './parts/MeetingStatusSurface.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test('whoever is timed out reads until when, at the door of a meeting and behind a link to it, and when they are sent out', async () => {
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  const communityId = small.community;
  const { id: roomId } = world
    .db(meeting_rooms)
    .insert({ community_id: communityId, title: 'Weekly', channel_id: small.general });
  await call(world.ada, 'moderate_community_member', {
    target_community_id: communityId,
    target_user_id: smallPeople.ben.id,
    timeout_minutes: 15,
    moderation_action: 'timeout',
    moderation_reason: 'Loud',
  });
  const userId = smallPeople.ben.id;
  const reader = createCommunityReader({ ...serviceBackend, userId });
  const context = await reader.loadFeedChannelContext([communityId]);
  const community = context.ok ? context.communities[0]! : undefined;
  const channel = findWorkspaceChannel(community!, small.general)!;

  const door = renderInShell(
    <MeetingRoomDoor community={community!} channel={channel}>
      A voice channel
    </MeetingRoomDoor>,
  );
  await screen.findByText(/^You’re timed out in Small world until/);
  expect(screen.queryByRole('button', { name: 'Join meeting' })).toBeNull();
  door.unmount();

  const { shell } = renderInShell(<EntryScreen />, [{ name: 'town', provides: [provide(communityReader, reader)] }]);
  await act(() => shell.use(meetingInviteNavigationService).open({ type: 'meeting', communityId, roomId }));
  await screen.findByText(/^You’re timed out in Small world until/);
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  release.mockRestore();

  const error = { code: 'VOICE_ACCESS_REVOKED', providerCode: 'VOICE_ACCESS_REVOKED' };
  const sentOut = createStore({
    ...idleMeeting,
    phase: 'ended',
    context: { communityId, communityName: 'Small world', roomTitle: 'Weekly' },
    error,
  } as unknown as MeetingSessionSnapshot);
  const session = { ...sentOut, service: undefined, open: vi.fn(), start: () => async () => {} };
  const inside = renderInShell(<MeetingStatusSurface />, [
    { name: 'meeting', provides: [standIn(meetingSession, session)] },
  ]);
  act(() => inside.shell.use(communityStore).addCommunity(community!));
  expect(screen.getAllByText(/^You’re timed out in Small world until/)).toHaveLength(2);
});
