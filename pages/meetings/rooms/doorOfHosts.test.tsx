import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { meeting_rooms } from '#local/backend/modules/meetings/rooms.ts';
import { openSession } from '#local/backend/modules/meetings/sessions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { createMeetingInviteService } from '../invitations/meetingInviteService.ts';
import { createMeetingWaitingRoomService } from '../waiting/meetingWaitingRoomService.ts';
import { MeetingRoomDoor } from './MeetingRoomDoor.tsx';
import { defaultMeetingRoomDraft } from './meetingRoom.ts';
import { createMeetingRoomAdminService } from './meetingRoomAdminService.ts';

const world = openSmallWorld({ signedIn: 'ada', each: true, agreed: true });

test('a host sees at the door who waits and when people meet next, also where the list of rooms tells neither', async () => {
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  const host = sampleBackend(world.ada);
  const draft = { ...defaultMeetingRoomDraft({ categories: [] }), title: 'Board', waitingRoomEnabled: true };
  const made = await createMeetingRoomAdminService(host).create(small.community, draft);
  if (!made.ok) throw new Error(made.error.code);
  const { id: roomId, channelId } = made.data;
  const [starts, ends] = [25, 26].map(hours => new Date(Date.now() + hours * 3_600_000)) as [Date, Date];
  expect(await createMeetingInviteService(host).schedule(roomId, { starts, ends })).toMatchObject({ ok: true });
  const { id: sessionId } = openSession(world.db, world.db(meeting_rooms).need(roomId));
  const asked = await createMeetingWaitingRoomService(sampleBackend(world.ben)).request({ roomId, sessionId }, 'Hello');
  expect(asked).toMatchObject({ ok: true });

  const community = sampleCommunity({ id: small.community, ownerId: smallPeople.ada.id });
  const door = (
    <MeetingRoomDoor community={community} channel={sampleChannel(channelId!)}>
      A voice channel
    </MeetingRoomDoor>
  );
  renderInShell(door, [], smallPeople.ada.id);
  await screen.findByText('“Hello”');
  await screen.findByText(/^Starts /);
  release.mockRestore();
});
