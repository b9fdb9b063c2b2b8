import { channelMessageReader } from '#shell/communities/communityServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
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
  start: ({ workspace }, userId) => keepUnsentTexts(workspace, userId),
};
