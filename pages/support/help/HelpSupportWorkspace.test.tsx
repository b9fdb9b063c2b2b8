/*
 * Uses the help page as a person would, inside a rendered shell: finding a topic, searching, and
 * writing to support with and without a connection. Each test begins with `openHelp`, which
 * returns the function that changes the state of the network. The small helpers below look at the
 * screen anew on each call, so the same one serves before and after a step.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { failure } from '#core/values/serviceResult.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { emailOperationsService } from '../contact/emailOperationsService.ts';
import { feature } from '../support.feature.ts';
import { HelpSupportWorkspace } from './HelpSupportWorkspace.tsx';

/**
 * Hands the navigation's current place to the page as props, so that a click on another topic
 * comes back to it as a new place.
 */
function Opened() {
  const place = useShellValue(shell => shell.navigation);
  return <HelpSupportWorkspace {...(place as PlaceOf<'support'>)} />;
}

/**
 * The network is taken over before anything is rendered, so the page never starts with a state
 * that the test doesn't control.
 */
async function openHelp(topic?: string) {
  const become = controlNetwork();
  const { shell } = renderInShell(
    <>
      <Opened />
      <ToastRegion />
    </>,
    [feature],
  );
  // Without a topic the key is left out altogether, not set to undefined.
  await act(() => shell.navigation.open({ view: 'support', ...(topic && { topic }) }));
  return become;
}
const article = () => screen.getByRole('heading', { level: 1 }).textContent;
const write = (label: string, text: string) =>
  fireEvent.change(screen.getByRole('textbox', { name: label }), { target: { value: text } });
/**
 * The values come in the order of the page, subject first. The search field has the role of a
 * searchbox and isn't among them.
 */
const written = () => screen.getAllByRole<HTMLInputElement>('textbox').map(({ value }) => value);
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('opens at the topic that was asked for, and comes back to it after a search', async () => {
  await openHelp('troubleshooting');
  expect(article()).toBe('Troubleshooting');
  const search = screen.getByRole('searchbox');
  fireEvent.change(search, { target: { value: 'microphone' } });
  // The search alone brings up the matching article, with no click on a result.
  expect(article()).toBe('Voice and screen sharing');
  fireEvent.change(search, { target: { value: 'xylophone' } });
  expect(screen.getByText('No help topic matches this search.')).toBeTruthy();
  fireEvent.change(search, { target: { value: '' } });
  // The search only covered the topic that was open. Emptying it shows that topic again, not the
  // first one.
  expect(article()).toBe('Troubleshooting');
  fireEvent.click(screen.getByRole('button', { name: /Getting started/ }));
  await waitFor(() => expect(article()).toBe('Getting started'));
});

test('a request stays written until support has it, and nothing incomplete is sent', async () => {
  // Only the first sending is refused. The answer to the second is set further down, just before
  // it is needed.
  const submit = vi
    .spyOn(emailOperationsService, 'submitSupport')
    .mockResolvedValueOnce(failure('SUPPORT_REQUEST_FAILED'));
  await openHelp();
  write('Subject', '  ');
  write('Description', 'Nobody hears me ');
  press('Submit securely');
  expect(screen.getByText('Enter a subject and a short description.').closest('[role=alert]')).toBeTruthy();
  // Two spaces are no subject, so the focus goes there although the description is filled in.
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Subject' }));
  expect(submit).not.toHaveBeenCalled();

  write('Subject', 'Microphone');
  press('Submit securely');
  await screen.findByText('The report could not be prepared. Try again.');
  // What is sent has lost the space at its end, while the field still shows it as typed.
  expect(submit.mock.lastCall).toMatchObject([{ subject: 'Microphone', message: 'Nobody hears me' }]);
  expect(written()).toEqual(['Microphone', 'Nobody hears me ']);

  submit.mockResolvedValueOnce({ ok: true, data: true });
  press('Submit securely');
  await screen.findByText('Support request received.');
  expect(written()).toEqual(['', '']);
  // Its answer may only have been lost, so support has to know it again.
  const [first, second] = submit.mock.calls;
  // This compares the `requestId` too. It is the same because nothing was edited between the two
  // attempts.
  expect(second).toEqual(first);
});

test('without a connection the report is copied, with the diagnostics and without the log', async () => {
  // The clipboard is replaced, so the copied text can be read from the call.
  const copy = vi.spyOn(clipboardService, 'copyText').mockResolvedValue({ ok: true, data: '' });
  const submit = vi.spyOn(emailOperationsService, 'submitSupport');
  const become = await openHelp();
  write('Subject', 'Microphone');
  write('Description', 'Nobody hears me');
  // An unreachable backend still leaves the button for sending. Only 'offline' turns it into the
  // one for copying.
  become({ state: 'backend_unreachable' });
  expect(screen.getByRole('button', { name: 'Submit securely' })).toBeTruthy();
  become({ state: 'offline' });
  expect(screen.getByText('Offline help')).toBeTruthy();
  press('Copy offline report');
  await screen.findByText('Report copied. You can send it when you reconnect.');
  // The report is JSON. The log that was left out shows as an empty list, and `environments`
  // merely has to be there.
  expect(JSON.parse(copy.mock.calls[0]![0])).toMatchObject({
    environments: {},
    feedback: { issueType: 'bug', title: 'Microphone', description: 'Nobody hears me' },
    recentLogs: [],
  });
  expect(submit).not.toHaveBeenCalled();
  become({ state: 'online' });
  // A copy has reached nobody, so the words are still there to be sent once the connection is
  // back.
  expect(written()).toEqual(['Microphone', 'Nobody hears me']);
  expect(screen.getByRole('button', { name: 'Submit securely' })).toBeTruthy();
});
