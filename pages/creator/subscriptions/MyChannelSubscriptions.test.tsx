import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { channel_subscriptions } from '#local/backend/modules/creator/subscriptions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { MyChannelSubscriptions } from './MyChannelSubscriptions.tsx';

const world = openSmallWorld({ signedIn: 'cem' });

test('whoever ends one of several subscriptions reads which', async () => {
  const { ada, ben, cem } = smallPeople;
  const period_ends_at = new Date(Date.now() + 86_400_000).toISOString();
  for (const { id: publisher_id } of [ada, ben]) {
    world.db(channel_subscriptions).insert({ publisher_id, subscriber_id: cem.id, tier: 1, period_ends_at });
  }
  renderInShell(
    <>
      <MyChannelSubscriptions />
      <DialogLayer />
    </>,
    [],
    cem.id,
  );
  fireEvent.click(await screen.findByRole('button', { name: /Ben/ }));
  expect((await screen.findByRole('alertdialog')).textContent).toContain('Ben');
});
