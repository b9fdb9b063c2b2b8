import { fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { verification_badges } from '#local/backend/modules/people/badges.ts';
import { verification_reviewers } from '#local/backend/modules/people/verificationRequests.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProfileVerificationDialog } from './ProfileVerificationDialog.tsx';
import { createVerificationService } from './verificationService.ts';

const world = openSmallWorld({ each: true });
afterEach(() => setBackendClientOverride(undefined));

const write = (label: RegExp, value: string) => fireEvent.change(screen.getByLabelText(label), { target: { value } });
const submit = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Submit for review' });
const reason = 'I lead the observatory of Izmir.';

test('somebody applies, keeps their words when it fails or they press beside it, and is verified by a reviewer', async () => {
  const onClose = vi.fn();
  setBackendClientOverride(world.ben);
  renderInShell(<ProfileVerificationDialog onClose={onClose} />);
  await screen.findByText(/^Tell us why/);
  write(/^Why should/, `${reason.slice(0, 19)}   `);
  expect(submit().disabled).toBe(true);
  write(/^Why should/, reason);
  fireEvent.click(document.querySelector('.ui-scrim')!);
  expect(onClose).not.toHaveBeenCalled();
  const mend = world.trouble.drop('rpc/request_profile_verification');
  fireEvent.click(submit());
  await screen.findByText(/^Submission could not be confirmed/);
  mend();
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(screen.queryByText(/^Submission could not be confirmed/)).toBeNull();
  fireEvent.click(submit());
  await screen.findByText('Awaiting review');
  expect(screen.queryByRole('button', { name: 'Submit for review' })).toBeNull();

  const [ada, ben] = [world.ada, world.ben].map(client => createVerificationService({ getClient: () => client }));
  expect(await ben!.listReviewQueue()).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  world.db(verification_reviewers).insert({ user_id: smallPeople.ada.id });
  const [request] = dataOf(await ada!.listReviewQueue());
  expect(await ada!.review(request!, 'approved', 'too short')).toMatchObject({ ok: false });
  expect(dataOf(await ada!.review(request!, 'approved', 'The observatory confirmed it.')).status).toBe('approved');
  const badges = world.db(verification_badges).where({ subject_id: smallPeople.ben.id });
  expect(badges).toMatchObject([{ badge_kind: 'verified_user', revoked_at: null }]);
});

test('only who manages a community applies for it', async () => {
  const target = { kind: 'community', id: small.community } as const;
  const application = { category: 'community', reason, officialLinks: [], supportingText: '' } as const;
  const apply = (client: typeof world.ada) =>
    createVerificationService({ getClient: () => client }).apply(target, application);
  expect(await apply(world.ben)).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  expect(await apply(world.ada)).toMatchObject({ data: { status: 'pending', targetName: 'Small world' } });
  expect(await apply(world.ada)).toMatchObject({ ok: false });
});
