import { beforeEach, expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { monthStart } from '#local/backend/modules/creator/league.ts';
import { kivo_wallets } from '#local/backend/modules/creator/wallet.ts';
import { community_live_screen_sessions as streams } from '#local/backend/modules/live/shares.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { showStream } from '#local/backend/world/showStream.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createGiftService } from './giftService.ts';

const world = openSmallWorld({ each: true });
const { ada, ben, cem } = smallPeople;
const as = (who: 'ada' | 'ben' | 'cem') => createGiftService({ getClient: () => world[who] });
const wallet = (who: typeof ada) => world.db(kivo_wallets).get(who.id);
const gift = (amount: number, more = {}) => ({
  amount,
  message: null,
  hideName: false,
  requestId: crypto.randomUUID(),
  ...more,
});

let stream: string;
beforeEach(() => {
  stream = showStream(world.db, ada.id);
  for (const { id: user_id } of [ada, ben, cem])
    world.db(kivo_wallets).insert({ user_id, purchased: 2_000, bonus: 100 });
});

test('a gift is taken once, however often it is sent, and what came with a subscription goes first', async () => {
  const first = gift(150);
  const [one, other] = await Promise.all([as('ben').send(stream, first), as('ben').send(stream, first)]);
  expect(one).toMatchObject({ ok: true, data: { amountKivo: 150 } });
  expect(other).toEqual(one);
  // Somebody who changes the amount after an unclear end learns what they have given.
  expect(await as('ben').send(stream, { ...first, amount: 900 })).toEqual(one);
  expect(wallet(ben)).toMatchObject({ bonus: 0, purchased: 1_950 });

  const refund = { operation: 'refund', operation_reason: 'By mistake', request_key: crypto.randomUUID() };
  await world.dora.rpc('apply_root_kivo_finance', { ...refund, target: dataOf(one).giftId });
  expect(await as('ben').send(stream, first)).toEqual(one);
  expect(wallet(ben)).toMatchObject({ bonus: 100, purchased: 2_000 });
});

test.each([
  ['more than they have', () => as('ben').send(stream, gift(2_101)), 'WALLET_TOO_LOW'],
  ['less than nothing', () => as('ben').send(stream, gift(-5)), 'VALIDATION_ERROR'],
  ['words with something tiny', () => as('ben').send(stream, gift(5, { message: 'Hi' })), 'VALIDATION_ERROR'],
  ['to oneself', () => as('ada').send(stream, gift(5)), 'GIFT_TO_ONESELF'],
  [
    'while the creator takes none',
    async () => {
      await as('ada').updateGiftSettings({ giftsPaused: true });
      return as('ben').send(stream, gift(5));
    },
    'GIFTS_PAUSED',
  ],
  [
    'after the end',
    () => {
      world.db(streams).update({ id: stream }, { status: 'ended' });
      return as('ben').send(stream, gift(5));
    },
    'GIFT_STREAM_OVER',
  ],
])('nobody gives %s, and nothing is taken from them', async (_, send, code) => {
  expect(await send()).toMatchObject({ ok: false, error: { code } });
  expect([wallet(ada), wallet(ben)]).toMatchObject([
    { purchased: 2_000, bonus: 100 },
    { purchased: 2_000, bonus: 100 },
  ]);
});

test('words that a creator doesn’t want come neither with new gifts nor with those that stand there already', async () => {
  await as('ben').send(stream, gift(1_200, { message: 'ISIK, this is SILLY' }));
  const read = async () => {
    const [own, shown] = await Promise.all([as('ada').readSessionGiftView(stream), as('cem').readStage(stream)]);
    return [dataOf(own).gifts[0]?.message, dataOf(shown).largeGifts[0]?.message];
  };
  expect(await read()).toEqual(['ISIK, this is SILLY', 'ISIK, this is SILLY']);
  await as('ada').updateGiftSettings({ bannedWords: ['silly', ' '] });
  expect(await read()).toEqual([null, null]);
  const again = await as('cem').send(stream, gift(500, { message: 'So silly' }));
  expect(again).toMatchObject({ ok: false, error: { code: 'GIFT_WORDS_REFUSED' } });
  expect(wallet(cem)).toMatchObject({ purchased: 2_000 });
});

test('viewers learn neither how much nor by whom from a creator who keeps that to themselves', async () => {
  await as('ben').send(stream, gift(1_200));
  await as('ada').updateGiftSettings({ hideAmounts: true, hideSupporterList: true });
  expect(await as('cem').readStage(stream)).toMatchObject({ data: { largeGifts: [{ amountKivo: null }] } });
  const month = { p_creator_user_id: ada.id, p_month: monthStart(), p_limit: 5 };
  const readSupporters = async (who: 'ada' | 'cem') =>
    (await world[who].rpc('list_monthly_live_kivo_supporters_v1', month)).data;
  expect(await readSupporters('cem')).toMatchObject({ isHidden: true, entries: [] });
  expect(await readSupporters('ada')).toMatchObject({ entries: [{ displayName: 'Ben', rankingPoints: 1_200 }] });
});

test('whoever gives enough is thanked at once in the creator’s words, and never twice', async () => {
  for (const autoThankTemplate of ['Hi {name}', '<b>Hi</b>', 'My Script']) {
    expect(await as('ada').updateGiftSettings({ autoThankTemplate })).toMatchObject({ ok: false });
  }
  await as('ada').updateGiftSettings({ autoThankTemplate: 'Thanks {ad} for {tutar}', autoThankMinKivo: 100 });
  await as('ben').send(stream, gift(99));
  await as('cem').send(stream, gift(100));
  await as('ada').thankSessionGifts(stream);
  const thanks = world.db(notifications).where({ notification_type: 'gift_thanks' });
  expect(thanks).toMatchObject([
    { recipient_id: cem.id, preview: 'Thanks Cem for 100 Kivo' },
    { recipient_id: ben.id, preview: '' },
  ]);
});

test('a creator reads who gave what, thanks each once, and counts what came since the goal was set', async () => {
  await as('ben').send(stream, gift(20));
  await as('ada').createGiftGoal(stream, 'A new kettle', 1_000);
  await as('cem').send(stream, gift(1_200, { hideName: true, message: 'Tea!' }));
  const answer = await as('ada').readSessionGiftView(stream);
  expect(answer).toMatchObject({
    data: {
      headerKivo: 1_220,
      supporterCount: 2,
      unread: 2,
      largestKivo: 1_200,
      goal: { progressKivo: 1_200, status: 'completed' },
      gifts: [
        { publicSender: null, message: 'Tea!', thanked: false },
        { publicSender: 'Ben', firstGift: true },
      ],
    },
  });
  expect(await as('ben').readStage(stream)).toMatchObject({
    data: { largeGifts: [{ publicSender: null, amountKivo: 1_200 }] },
  });
  const [large, tiny] = answer.ok ? answer.data.gifts : [];
  expect(await as('ada').pinGift(tiny!.giftId)).toMatchObject({ error: { code: 'PIN_NOT_AVAILABLE' } });
  expect(await as('ben').thankGift(large!.giftId)).toMatchObject({ error: { code: 'GIFT_NOT_FOUND' } });
  await as('ada').thankGift(large!.giftId);
  await as('ada').thankSessionGifts(stream);
  const thanks = world.db(notifications).where({ notification_type: 'gift_thanks' });
  expect(thanks.map(({ recipient_id }) => recipient_id)).toEqual([cem.id, ben.id]);
});
