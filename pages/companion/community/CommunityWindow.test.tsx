import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { feature as communities } from '#communities/communities.feature.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature as companion } from '../companion.feature.ts';
import { lend } from '../lending/lend.ts';
import { CommunityWindow } from './CommunityWindow.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
afterEach(() => {
  history.replaceState(null, '', '/');
});

test('whoever looks after a community pins and deletes messages from its small window, and is asked there', async () => {
  await call(world.ben, 'send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: small.general,
    message_body: 'Buy this!',
    target_client_message_id: crypto.randomUUID(),
  });
  const userId = smallPeople.ada.id;
  const report = (failure: unknown) => {
    throw failure;
  };
  const main = createShell({ features: [companion, communities], userId, report });
  main.start();
  const stopLending = lend(main);
  history.replaceState(null, '', `?zuvanWindow=companion&type=community&communityId=${small.community}`);
  const { unmount } = render(
    <I18nProvider locale="en">
      <CommunityWindow userId={userId} features={[]} openPlace={async () => {}} />
    </I18nProvider>,
  );
  const choose = async (name: string) => {
    fireEvent.contextMenu(await screen.findByText('Buy this!'));
    fireEvent.click(await screen.findByRole('menuitem', { name }));
  };
  await choose('Pin message');
  const readPin = () => call(world.ada, 'read_channel_message_pin_v1', { target_channel_id: small.general });
  await expect.poll(readPin).toMatchObject({ excerpt: 'Buy this!' });
  await choose('Delete message');
  fireEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  await expect.poll(() => screen.queryByText('Buy this!')).toBeNull();
  unmount();
  stopLending();
  await main.stop();
});
