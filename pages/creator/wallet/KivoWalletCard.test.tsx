import { screen } from '@testing-library/react';
import { test } from 'vitest';
import { kivo_wallets } from '#local/backend/modules/creator/wallet.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { KivoWalletCard } from './KivoWalletCard.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('people learn until which hour they can use what ends in the middle of a day', async () => {
  const bonus_ends_at = new Date(2030, 0, 18, 14, 30).toISOString();
  world.db(kivo_wallets).insert({ user_id: smallPeople.ada.id, purchased: 0, bonus: 40, bonus_ends_at });
  renderInShell(<KivoWalletCard />);
  await screen.findByText(/^Use it by .*Jan 18, 2030, 2:30/);
});
