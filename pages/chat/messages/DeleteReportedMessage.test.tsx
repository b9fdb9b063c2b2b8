import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { SafetyReport } from '#communities/reports/safetyReport.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { DeleteReportedMessage } from './DeleteReportedMessage.tsx';

const world = openSmallWorld();

test('moderators delete a reported message where they read about it, also one that was edited', async () => {
  setBackendClientOverride(world.ada);
  const place = { target_community_id: small.community, target_channel_id: small.general };
  await call(world.ben, 'send_text_message_idempotent', { ...place, message_body: 'You fools' });
  const [written] = world.db(messages).update({ body: 'You fools' }, { edited_at: '2026-03-01T12:00:00.000Z' });
  const onDone = vi.fn();
  const { community: communityId } = small;
  const targetId = written!.id;
  const report: SafetyReport = {
    id: 'report',
    communityId,
    targetId,
    targetType: 'message',
    reason: 'harassment',
    description: '',
    isPrivate: false,
    status: 'open',
    createdAt: '2026-03-01T12:00:00.000Z',
  };
  const { shell } = renderInShell(
    <>
      <DeleteReportedMessage report={report} disabled={false} onDone={onDone} />
      <DialogLayer />
    </>,
    [],
    smallPeople.ada.id,
  );
  act(
    () =>
      void shell.use(communityStore).addCommunity(sampleCommunity({ id: communityId, ownerId: smallPeople.ada.id })),
  );
  const remove = async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Delete message' }));
    fireEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  };
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const mend = world.trouble.refuse('GET /rest/v1/messages', 500);
  await remove();
  await vi.waitFor(() => expect(pushToast).toHaveBeenCalled());
  expect(pushToast.mock.calls).toEqual([['Could not delete message.', 'error']]);
  mend();
  await remove();
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledExactlyOnceWith());
  expect(world.db(messages).get(targetId)?.deleted_at).toEqual(expect.any(String));
  setBackendClientOverride(undefined);
});
