import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { unchecked_accounts } from '#local/backend/modules/account/eligibility.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { AgeAssurancePanel } from './AgeAssurancePanel.tsx';
import { AGE_PROOF_MAX_BYTES } from './ageAssuranceClient.ts';

const world = openSmallWorld();
const { id } = smallPeople.cem;
afterEach(() => {
  setBackendClientOverride(undefined);
  vi.unstubAllGlobals();
});

function open(userId = id) {
  setBackendClientOverride(world.cem);
  return renderInShell(<AgeAssurancePanel />, [], userId);
}

test('whoever has to prove their age hands in the file, and is told only what the backend confirms', async () => {
  world.db(unchecked_accounts).insert({ user_id: id });
  open();
  await screen.findByText(/^Verify your age threshold/);
  const field = screen.getByLabelText('Upload your e-Devlet age verification token', { selector: 'input' });
  const handIn = (size: number) => fireEvent.change(field, { target: { files: [new File(['x'.repeat(size)], 'a')] } });
  handIn(AGE_PROOF_MAX_BYTES + 1);
  await screen.findByText(/could not be verified/);
  handIn(AGE_PROOF_MAX_BYTES);
  await screen.findByText('The server confirmed valid age-threshold evidence.');
  expect(world.db(unchecked_accounts).has({ user_id: id })).toBe(false);

  const mend = world.trouble.refuse('functions/v1/age-assurance', 500);
  fireEvent.click(screen.getByRole('button', { name: 'Refresh status' }));
  await screen.findByText(/could not be checked/);
  expect(screen.queryByText(/confirmed/)).toBeNull();
  mend();
});

test('without a file the official portal opens in the browser, and the way back asks again', async () => {
  const required = { ok: true, status: 'verification_required', reason: 'AGE', available: true, verifiedUntil: null };
  let mend = world.trouble.refuse('functions/v1/age-assurance', 200, required);
  const openUrl = vi.fn(async () => ({ ok: true }));
  vi.stubGlobal('zuvanDesktop', { externalLinks: { openUrl } });
  open();
  const start = await screen.findByRole('button', { name: 'Start official verification' });
  const answer = (body: object) => {
    mend();
    mend = world.trouble.refuse('functions/v1/age-assurance', 200, body);
  };
  answer({ ok: false, code: 'NOT_CONFIGURED' });
  fireEvent.click(start);
  await screen.findByText(/currently unavailable/);
  answer(required);
  const asked = world.countRequests('functions/v1/age-assurance');
  fireEvent.focus(window);
  await waitFor(() => expect(world.countRequests('functions/v1/age-assurance')).toBeGreaterThan(asked));
  await screen.findByText(/currently unavailable/);

  const authorizationUrl = 'https://turkiye.gov.tr/proof';
  const expiresAt = new Date(Date.now() + 600_000).toISOString();
  answer({ ok: true, status: 'pending', challengeId: id, expiresAt, authorizationUrl });
  fireEvent.click(start);
  await screen.findByText(/opened in another window/);
  expect(openUrl).toHaveBeenCalledWith(authorizationUrl);
  mend();
  fireEvent.focus(window);
  await screen.findByText('The server confirmed valid age-threshold evidence.');
});

test('nobody learns where somebody else stands', async () => {
  open(smallPeople.ada.id);
  await screen.findByText(/could not be checked/);
});
