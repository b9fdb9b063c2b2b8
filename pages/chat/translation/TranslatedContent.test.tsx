/*
 * Renders the component in the shell against a small local world and checks what the reader sees:
 * the text as written, its translation, the buttons that switch between them, and the notes while
 * waiting or after a failure. One message is sent before the tests run and all of them show it.
 * The settings are shared too: the first test switches translation on, and the two after it count
 * on that.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { known_translations } from '#local/backend/modules/chat/translation.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { TranslatedContent } from './TranslatedContent.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
let sourceId: string;
beforeAll(async () => {
  // The 'Hello' that the tests wait for comes from this row, which must fit the body of the
  // message sent below.
  world.db(known_translations).insert({ body: 'Merhaba', language: 'en', from_language: 'tr', translated: 'Hello' });
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const [sent] = (await call(world.ada, 'send_text_message_idempotent', { ...place, message_body: 'Merhaba' })) as [
    { id: string },
  ];
  sourceId = sent.id;
});
afterAll(() => {
  // The settings service outlives the tests, so what the first one switched on is switched off
  // again here.
  settingsService.updateTranslationSettings({ enabled: false });
});

test('a text is shown in the reader’s language when they want that, and as it was written when they ask', async () => {
  const { container } = renderInShell(
    <TranslatedContent scope="communities" sourceId={sourceId} originalText="Merhaba">
      {text => <b>{text}</b>}
    </TranslatedContent>,
  );
  const shown = () => container.querySelector('b')?.textContent;
  // While translation is off there is no wrapper and no note, just what the child function drew.
  expect(container.innerHTML).toBe('<b>Merhaba</b>');
  settingsService.updateTranslationSettings({ enabled: true });
  await waitFor(() => expect(shown()).toBe('Hello'));
  expect(container.querySelector('[lang="en"]')?.textContent).toBe('Hello');
  fireEvent.click(screen.getByRole('button', { name: 'Show original' }));
  expect(shown()).toBe('Merhaba');
  fireEvent.click(screen.getByRole('button', { name: 'Show translation' }));
  expect(shown()).toBe('Hello');
});

test('somebody who insists asks a service again that was not there', async () => {
  // The 503 also starts the service's minute of rest, so after mending it is the insisting click
  // that gets through.
  const mend = world.trouble.refuse('functions/v1/ai-translate', 503);
  renderInShell(
    <TranslatedContent scope="communities" sourceId={sourceId} originalText="Merhaba">
      {text => text}
    </TranslatedContent>,
  );
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.getByRole('status').textContent).toContain('Translation isn’t available right now.');
  mend();
  fireEvent.click(retry);
  await screen.findByText('Hello');
});

test('what came into view without a connection is translated once there is one', async () => {
  const change = controlNetwork('backend_unreachable');
  const mend = await world.trouble.outage();
  renderInShell(
    <TranslatedContent scope="communities" sourceId={sourceId} originalText="Merhaba">
      {text => text}
    </TranslatedContent>,
  );
  await screen.findByRole('status');
  // The waiting note goes without a failure note in its place. That takes a code which is both
  // silent and lost, and TRANSLATION_SESSION_CHANGED is the one in both lists.
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
  // Mended before the page hears that it is online, or the new question could run into the outage
  // again.
  await mend();
  change({ state: 'online', product: 'ONLINE' });
  await screen.findByText('Hello');
});
