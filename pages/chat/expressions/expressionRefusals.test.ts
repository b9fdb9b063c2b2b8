import { expect, test, vi } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { createShell } from '#shell/start/createShell.ts';
import { customEmojiService } from '../emoji/customEmojiService.ts';
import { stickerPackService } from '../stickers/stickerPackService.ts';

test('people read in their own language why an emoji or a sticker was refused', async () => {
  const given = { communityId: 'sky', name: '!', canManage: true, createdBy: 'ada', file: new File([], 'wave.png') };
  const { use } = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const answers = await Promise.all([
    use(customEmojiService).add(given),
    stickerPackService.createPack({ ...given, description: '', ownerId: 'ada' }),
    stickerPackService.addSticker({ ...given, packId: 'waves', title: 'Wave' }),
  ]);
  await bringLanguage('de');
  expect(answers.map(answer => !answer.ok && explainFailure(answer.error, 'de'))).toEqual([
    'Der Name des Emojis braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Der Name des Pakets braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Der Sticker braucht einen Namen und einen Titel.',
  ]);
});
