import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { conversationChanges } from '#direct/messages/conversationChanges.ts';
import { directMessages } from '#direct/messages/directMessages.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { friendService } from '#people/relations/friendService.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature as companion } from '../companion.feature.ts';
import { lend } from '../lending/lend.ts';
import { ChatWindow } from './ChatWindow.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
const userId = smallPeople.ben.id;
afterEach(() => {
  history.replaceState(null, '', '/');
});

test('a small window shows the main one’s conversation, and what is written there is said once', async () => {
  world.db(friendships).insert(friendshipOf(smallPeople.ada.id, userId));
  const id = await call(world.ada, 'create_direct_conversation', { other_user_id: userId });
  const message = { message_body: 'Lake on Saturday?', target_client_message_id: crypto.randomUUID() };
  await call(world.ada, 'send_direct_message_v3', { target_conversation_id: id, ...message });

  const report = (failure: unknown) => {
    throw failure;
  };
  const setMuted = vi.fn(async () => ({ ok: true, data: undefined }) as const);
  const changes = kept('testChanges', () => ({
    ...conversationChanges.make(main),
    setDirectConversationMuted: setMuted,
  }));
  const own = { name: 'changes', provides: [provide(conversationChanges, changes)] };
  const main: Shell = createShell({ features: [companion, own], userId, report });
  await main.use(friendService).refresh();
  const stopLending = lend(main);
  history.replaceState(null, '', `?zuvanWindow=companion&type=chat&conversationId=${id}`);
  const openPlace = vi.fn(async () => {});
  const { unmount } = render(
    <I18nProvider locale="en">
      <ChatWindow userId={userId} features={[]} openPlace={openPlace} />
    </I18nProvider>,
  );
  await screen.findByText('Lake on Saturday?');
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: 'Count me in.' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  await screen.findByText('Count me in.');
  const said = () =>
    main
      .use(directMessages)
      .of(String(id))
      .getSnapshot()
      .messages.map(({ body, localStatus }) => [body, localStatus]);
  await expect.poll(said).toEqual([
    ['Lake on Saturday?', 'sent'],
    ['Count me in.', 'sent'],
  ]);
  // The small window may be gone before the backend has heard of it.
  fireEvent.click(screen.getByRole('button', { name: 'Conversation tools' }));
  await screen.findByRole('menuitem', { name: 'Remove friend' });
  fireEvent.click(screen.getByRole('menuitem', { name: 'For 1 hour' }));
  unmount();
  await vi.waitFor(() => expect(setMuted).toHaveBeenCalledWith(id, expect.any(String)));
  stopLending();
});
