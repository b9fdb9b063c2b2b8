import { channelMessageReader } from '#shell/communities/communityServices.ts';
import { communityMain } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { attachmentService } from './files/attachmentService.ts';
import { keepUnsentTexts } from './messages/keepUnsentTexts.ts';
import { messageService } from './messages/messageService.ts';

export const feature: Feature = {
  name: 'chat',
  provides: [
    provide(channelMessageReader, {
      listMessages: messageService.listMessages,
      listForMessages: attachmentService.listForMessages,
    }),
  ],
  adds: [
    add(communityMain, 10, {
      name: 'channel',
      load: async () => (await import('./screen/ChannelChatHost.tsx')).ChannelChatHost,
    }),
  ],
  start: ({ workspace }, userId) => keepUnsentTexts(workspace, userId),
};
