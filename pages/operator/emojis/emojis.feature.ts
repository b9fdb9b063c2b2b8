import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

const key = 'channelEmojis';
const load = async () => (await import('./emojiQueue.ts')).emojiQueue;

export const feature: Feature = {
  name: 'channelEmojiReview',
  adds: [
    add(operatorDesks, 65, {
      namespace: 'creators',
      key,
      group: 'moderation',
      icon: 'smile',
      label: locale => createTranslator('monetization', locale)('channelEmojis.title'),
      admit: admitReaders(async () => (await load()).look(), key),
      readWaiting: async () => (await load()).readWaiting(),
      load: async () => (await import('./ChannelEmojiDesk.tsx')).ChannelEmojiDesk,
    }),
  ],
};
