import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ownStream } from '#live/broadcast/ownStream.ts';
import { liveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import { kivo_wallets } from '#local/backend/modules/creator/wallet.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { showStream } from '#local/backend/world/showStream.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { createGiftService } from '../gifts/giftService.ts';
import { CreatorEarningsStatement } from './CreatorEarningsStatement.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada, ben } = smallPeople;

test('a creator who is live sees in their statement what they are given meanwhile', async () => {
  const stream = showStream(world.db, ada.id);
  world.db(kivo_wallets).insert({ user_id: ben.id, purchased: 2_000, bonus: 0 });
  const subscribe = vi.spyOn(liveScreenShareService, 'subscribeToLiveShareSession').mockReturnValueOnce(() => {});
  const { shell } = renderInShell(<CreatorEarningsStatement />, [], ada.id);
  await screen.findByText('No gifts yet');
  act(() => shell.use(ownStream).set(stream));
  const gift = { amount: 150, message: null, hideName: false, requestId: 'tea' };
  expect(await createGiftService({ getClient: () => world.ben }).send(stream, gift)).toMatchObject({ ok: true });
  const [of, listeners] = subscribe.mock.calls[0]!;
  expect(of).toBe(stream);
  act(() => listeners.onGiftChange?.());
  await screen.findByRole('button', { name: 'Save as a table' });
});
