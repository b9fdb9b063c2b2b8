import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emailVerification } from '#account/email/emailVerification.ts';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { CreateCommunityModal } from './CreateCommunityModal.tsx';

const rpc = vi.fn();
const onSubmit = vi.fn<(submission: object) => Promise<ServiceResult>>();
const onClose = vi.fn();

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  setBackendClientOverride({ rpc } as never);
  rpc.mockResolvedValue({ data: { status: 'AVAILABLE' } });
  renderInShell(<CreateCommunityModal onClose={onClose} onSubmit={onSubmit} />);
});
afterEach(() => {
  // The page's next picture waits for one of them: let it come, or the tests after these see none.
  cleanup();
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
  setBackendClientOverride(undefined);
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const write = (label: RegExp, value: string) => fireEvent.change(screen.getByLabelText(label), { target: { value } });
const pause = () => act(() => vi.advanceTimersByTimeAsync(350));
const address = () => screen.getByLabelText<HTMLInputElement>(/address$/).value;

test('the address follows the name until it has one of its own', () => {
  write(/^Community name/, 'Go');
  expect(address()).toBe('');
  write(/^Community name/, 'Çay Ocağı!');
  expect(address()).toBe('cay-ocagi');
  write(/address$/, 'tea');
  write(/^Community name/, 'Tea House');
  expect(address()).toBe('tea');
});

test.each([
  [{ data: { status: 'TAKEN' } }, 'Taken'],
  [{ error: { message: 'no answer' } }, 'Something went wrong. Try again.'],
])('nobody goes on with an address that %o', async (reply, words) => {
  rpc.mockResolvedValue(reply);
  write(/^Community name/, 'Night Owls');
  press('Next');
  expect(screen.queryByRole('alert')).toBeNull();
  await pause();
  expect(screen.getByRole('alert').textContent).toBe(words);
});

test('whoever is quicker than the check of the address goes on with it, unless they write on', async () => {
  write(/^Community name/, 'Night');
  press('Next');
  write(/^Community name/, 'Night Owls');
  await pause();
  expect(screen.queryByText('Who can come in?')).toBeNull();
  write(/^Community name/, 'Night Owls Club');
  press('Next');
  await pause();
  screen.getByText('Who can come in?');
});

test('an address that couldn’t be checked for now is checked again', async () => {
  rpc.mockResolvedValueOnce({ data: { status: 'RATE_LIMITED' } });
  write(/^Community name/, 'Night Owls');
  await pause();
  press('Next');
  expect(screen.getByRole('alert').textContent).toBe('Checking…');
  await pause();
  press('Next');
  screen.getByText('Who can come in?');
});

test('two clicks are one request, and another try is the same one', async () => {
  const answers: ((answer: ServiceResult) => void)[] = [];
  onSubmit.mockImplementation(() => new Promise(resolve => answers.push(resolve)));
  write(/^Community name/, '  Night   Owls ');
  await pause();
  press('Next');
  fireEvent.click(screen.getByRole('checkbox', { name: /^I’ve checked/ }));
  press('Create community');
  press('Creating…');
  expect(onSubmit).toHaveBeenCalledOnce();
  await act(async () => answers[0]!(failure('COMMUNITY_TEMPLATE_FAILED')));
  screen.getByText('The community couldn’t be created. Check your connection and try again.');
  press('Create community');
  const [first, second] = onSubmit.mock.calls.map(([submission]) => submission);
  expect(first).toMatchObject({ name: 'Night Owls', requestedSlug: 'night-owls', templateId: 'custom' });
  expect(first).toMatchObject({ visibility: 'public', joinPolicy: 'open', publicReadEnabled: true });
  expect(second).toEqual(first);
  await act(async () => answers[1]!({ ok: true, data: undefined }));
  expect(onClose).toHaveBeenCalledOnce();
});

test('an address that somebody else has taken meanwhile is said to be taken', async () => {
  onSubmit.mockResolvedValue(failure('SLUG_TAKEN'));
  write(/^Community name/, 'Night Owls');
  await pause();
  press('Next');
  fireEvent.click(screen.getByRole('checkbox', { name: /^I’ve checked/ }));
  rpc.mockResolvedValue({ data: { status: 'TAKEN' } });
  await act(async () => press('Create community'));
  screen.getByText('Someone else was quicker. Try another address.');
  await pause();
  press('Back');
  screen.getByText('Taken');
});

test('a secret community waits until the founder has confirmed their address', async () => {
  const sendMail = vi.spyOn(emailVerification, 'resendEmailVerification');
  sendMail.mockResolvedValue({ ok: true, data: { deliveryState: 'accepted' } });
  write(/^Community name/, 'Night Owls');
  await pause();
  press('Next');
  fireEvent.click(screen.getByRole('checkbox', { name: /^I’ve checked/ }));
  rpc.mockResolvedValue({ data: [{ eligible: false, email_verified: false }] });
  fireEvent.click(screen.getByRole('radio', { name: /^Secret/ }));
  await pause();
  screen.getByText('Waiting for you to confirm your account email.');
  expect(screen.getByRole('button', { name: 'Create community' })).toMatchObject({ disabled: true });

  rpc.mockResolvedValue({ data: [{ eligible: true, email_verified: true }] });
  fireEvent.focus(window);
  await pause();
  screen.getByText('Your account email is confirmed.');
  expect(sendMail).toHaveBeenCalledOnce();
  press('Create community');
  expect(onSubmit.mock.calls[0]![0]).toMatchObject({ visibility: 'secret', publicReadEnabled: false });
});

test('whoever lets only members read keeps that after a look at the other choice', async () => {
  write(/^Community name/, 'Night Owls');
  await pause();
  press('Next');
  const reading = () => screen.getByRole<HTMLInputElement>('checkbox', { name: /^Let visitors read along/ });
  fireEvent.click(reading());
  fireEvent.click(screen.getByRole('radio', { name: /^Secret/ }));
  fireEvent.click(screen.getByRole('radio', { name: /^Public/ }));
  expect(reading().checked).toBe(false);
});

test('closing tells whether something written would be lost', () => {
  press('Close');
  write(/^Community name/, 'Night Owls');
  press('Close');
  expect(onClose.mock.calls).toEqual([[false], [true]]);
});
