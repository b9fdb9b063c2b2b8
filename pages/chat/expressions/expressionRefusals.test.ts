import { expect, test } from 'vitest';
import { ensureLocaleResources } from '#i18n/locales/localeResources.ts';
import { customEmojiService } from '../emoji/customEmojiService.ts';
import { stickerPackService } from '../stickers/stickerPackService.ts';
import { translateExpressionRefusal } from './expressionRefusals.ts';

test('people read in their own language why an emoji or a sticker was refused', async () => {
  const given = { communityId: 'sky', name: '!', canManage: true, createdBy: 'ada', file: new File([], 'wave.png') };
  const answers = await Promise.all([
    customEmojiService.add(given),
    stickerPackService.createPack({ ...given, description: '', ownerId: 'ada' }),
    stickerPackService.addSticker({ ...given, packId: 'waves', title: 'Wave' }),
  ]);
  await ensureLocaleResources('de');
  const refusals = answers.map(answer => (answer.ok ? '' : answer.message));
  expect(refusals.map(refusal => translateExpressionRefusal(refusal, 'de'))).toEqual([
    'Der Name des Emojis braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Der Name des Pakets braucht 2 bis 32 Buchstaben, Zahlen oder Unterstriche.',
    'Der Sticker braucht einen Namen und einen Titel.',
  ]);
  expect(refusals.map(refusal => translateExpressionRefusal(refusal, 'en'))).toEqual(refusals);
});
