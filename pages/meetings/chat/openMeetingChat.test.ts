import { expect, test, vi } from 'vitest';
import * as following from '#communities/opening/followIntoCommunity.ts';
import { createShell } from '#shell/start/createShell.ts';
import { meetingChatService } from './meetingChatService.ts';
import { openMeetingChat } from './openMeetingChat.ts';

test('whoever goes elsewhere while a meeting’s chat is looked for stays there', async () => {
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const follow = vi.spyOn(following, 'followIntoCommunity').mockResolvedValue(true);
  const room = { communityId: 'town', roomId: 'weekly' };
  const chat = { channelId: 'hall', threadId: null, sessionId: null, title: 'Hall', canWrite: true };
  const place = { ...room, ...chat, isKept: true, isGuest: false };
  vi.spyOn(meetingChatService, 'resolve').mockResolvedValue({ ok: true, data: place });
  await openMeetingChat(shell, room);
  expect(follow).toHaveBeenCalledTimes(1);
  const opening = openMeetingChat(shell, room);
  void shell.navigation.open('friends');
  await opening;
  expect(follow).toHaveBeenCalledTimes(1);
});
