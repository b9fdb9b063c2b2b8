import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { findDraftFault, type MeetingRoom, type MeetingRoomDraft } from './meetingRoom.ts';
import type { MeetingRoomAdminService } from './meetingRoomAdminService.ts';

const unconfirmed = failure('MEETING_ROOM_CONFIRMATION', 'Type the exact room name to confirm.');
const empty = { activeSessionCount: 0, hasWaiting: false, scheduledFor: null };

/** With the demo data, rooms are there until the page ends, and nobody meets in them. */
export function createDemoMeetingRooms(): MeetingRoomAdminService {
  const communities = new Map<string, readonly MeetingRoom[]>();
  const communityOf = (roomId: string) =>
    [...communities].find(([, rooms]) => rooms.some(({ id }) => id === roomId)) ?? ['', []];

  function build(draft: MeetingRoomDraft, id: string, channelId: string | null): ServiceResult<MeetingRoom> {
    const fault = findDraftFault(draft);
    if (fault) return failure(fault, 'The draft of this room is not complete.');
    const { categoryId: _, capabilities, ...choices } = draft;
    const room = {
      ...empty,
      ...choices,
      id,
      channelId,
      title: draft.title.trim(),
      description: draft.description.trim(),
      capabilities: { ...capabilities, canPublishVideo: capabilities.canPublishVideo && draft.mode !== 'voice' },
      waitingRoomEnabled: draft.waitingRoomEnabled || draft.joinPolicy === 'approval_required',
      audienceMode: draft.audienceMode && draft.mode === 'stage',
    };
    return { ok: true, data: room };
  }

  return {
    list: async communityId => ({ ok: true, data: communities.get(communityId) ?? [] }),
    async create(communityId, draft) {
      const number = crypto.randomUUID();
      const built = build(draft, `local-meeting-${number}`, `local-voice-channel-${number}`);
      if (built.ok) communities.set(communityId, [...(communities.get(communityId) ?? []), built.data]);
      return built;
    },
    async update({ id, channelId }, draft) {
      const built = build(draft, id, channelId);
      const [communityId, rooms] = communityOf(id);
      if (built.ok)
        communities.set(
          communityId,
          rooms.map(room => (room.id === id ? built.data : room)),
        );
      return built;
    },
    async archive({ id, title }, { confirmation }) {
      if (confirmation.trim() !== title.trim()) return unconfirmed;
      const [communityId, rooms] = communityOf(id);
      communities.set(
        communityId,
        rooms.filter(room => room.id !== id),
      );
      return { ok: true, data: undefined };
    },
    async move({ id }, direction) {
      const [communityId, rooms] = communityOf(id);
      const from = rooms.findIndex(room => room.id === id);
      const to = direction === 'up' ? from - 1 : from + 1;
      const [moved, neighbour] = [rooms[from], rooms[to]];
      if (!moved || !neighbour) return { ok: true, data: false };
      communities.set(communityId, rooms.with(from, neighbour).with(to, moved));
      return { ok: true, data: true };
    },
  };
}
