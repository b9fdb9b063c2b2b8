import { messageService } from '#chat/messages/messageService.ts';
import { channelStorage } from '#chat/sending/channelStorage.ts';
import type { MessageDraft } from '#chat/sending/sendMessage.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { MeetingChatContext } from './meetingChatService.ts';
import { storePictures } from './storePictures.ts';

interface Attempt {
  readonly clientMessageId: string;
  readonly attachmentIds: readonly string[];
}

/** What nobody has confirmed yet: whoever sends it again sends the same, and it is stored once. */
const attempts = kept('meetingTalkAttempts', () => new Map<string, Attempt>());

const readOnly = failure('MEETING_CHAT_READ_ONLY', 'Join with chat permission before uploading attachments.');

/** Says something beside a meeting, by the right that the meeting gives. */
export async function sendBeside(
  { use, userId }: Shell,
  place: MeetingChatContext,
  draft: MessageDraft,
): Promise<ServiceResult> {
  const { communityId, channelId, roomId: meetingRoomId, sessionId: meetingSessionId } = place;
  const { body, files = [], replyToMessageId } = draft;
  if (!place.canWrite) return readOnly;
  const unconfirmed = use(attempts);
  const pictures = files.map(({ file }) => file);
  const key = JSON.stringify([
    meetingSessionId,
    body,
    replyToMessageId,
    pictures.map(({ name, size }) => [name, size]),
  ]);
  let attempt = unconfirmed.get(key);
  if (!attempt) {
    const stored = await storePictures(use(channelStorage), { communityId, channelId, authorId: userId }, pictures);
    if (!stored.ok) return stored;
    attempt = { clientMessageId: crypto.randomUUID(), attachmentIds: stored.data };
    unconfirmed.set(key, attempt);
  }
  const message = { communityId, channelId, meetingRoomId, meetingSessionId, body, replyToMessageId, ...attempt };
  const answer = await use(messageService).sendMessage(message);
  if (answer.ok) unconfirmed.delete(key);
  return answer;
}
