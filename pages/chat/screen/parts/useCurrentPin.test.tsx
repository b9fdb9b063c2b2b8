import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { emptyHistory } from '../../history/channelHistory.ts';
import { messageStore } from '../../history/messageStore.ts';
import { sampleMessage } from '../../history/sampleMessage.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';
import { useCurrentPin } from './useCurrentPin.ts';

const world = openSmallWorld({ signedIn: 'ada' });
test('what stands above a channel changes with the message, and goes with it', async () => {
  // Sooner than it is asked for anyway.
  const soon = { timeout: 5_000 };
  const target = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Come at six' });
  const [{ id }] = sent as [{ id: string }];
  const history = createStore(emptyHistory);
  const features = [{ name: 'messages', provides: [standIn(messageStore, { of: () => history })] }];
  const shell = createShell({ userId: smallPeople.ada.id, features, report: vi.fn() });
  const { result } = renderHook(() => useCurrentPin(small.general), {
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  await act(() => result.current.setPin(id, true));
  const hear = (news: Partial<WorkspaceMessage>) =>
    act(() => history.update(known => ({ ...known, messages: [{ ...sampleMessage(1), id, ...news }] })));

  const edit = { target_message_id: id, next_body: 'Come at seven', expected_edited_at: null };
  const [{ edited_at }] = (await call(world.ada, 'edit_message_with_version', edit)) as [{ edited_at: string }];
  hear({ editedAt: edited_at });
  await waitFor(() => expect(result.current.pinnedMessage?.excerpt).toBe('Come at seven'), soon);

  const deletion = { target_message_id: id, expected_edited_at: edited_at };
  await call(world.ada, 'delete_message_with_version', deletion);
  hear({ deletedAt: new Date().toISOString() });
  await waitFor(() => expect(result.current.pinnedMessage).toBeNull(), soon);
});
