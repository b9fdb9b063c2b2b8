/*
 * Takes the report form through its whole life in a rendered shell: begun, closed, reopened,
 * refused, completed, copied and opened once more. The steps depend on their order, since each one
 * finds the draft that the one before has left. Only the clipboard is replaced, so the copied text
 * is put together and redacted by the real services.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { loggingService } from '#core/logging/loggingService.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { FeedbackReportForm } from './FeedbackReportForm.tsx';

test('a report outlives a slip, is copied without secrets, and then begins afresh', async () => {
  const copy = vi.spyOn(clipboardService, 'copyText').mockResolvedValue({ ok: true, data: '' });
  // The message has to turn up in the report, and the password's value must not.
  loggingService.logWarn('Something broke', { password: 'hunter2' }, 'test');
  const { shell } = renderInShell(<DialogLayer />);
  const open = () => act(() => void shell.dialogs.open(async () => FeedbackReportForm, {}));
  open();
  fireEvent.change(await screen.findByLabelText(/What happened\?/), { target: { value: 'The list jumps' } });
  act(() => shell.dialogs.closeAll());
  open();
  expect(await screen.findByDisplayValue('The list jumps')).toBeTruthy();
  fireEvent.change(screen.getByLabelText(/^Title/), { target: { value: '  ' } });
  fireEvent.click(screen.getByRole('button', { name: 'Copy report' }));
  // Five texts are required and one is written, which leaves four. The title is among them,
  // because blanks alone don't fill it.
  expect(screen.getAllByText('Please fill this in.')).toHaveLength(4);
  expect(copy).not.toHaveBeenCalled();

  for (const field of screen.getAllByRole('textbox')) {
    if (field.getAttribute('aria-required') === 'true') fireEvent.change(field, { target: { value: ' Filled in ' } });
  }
  fireEvent.click(screen.getByRole('button', { name: 'Copy report' }));
  await vi.waitFor(() => expect(copy).toHaveBeenCalled());
  const [text = ''] = copy.mock.calls[0] ?? [];
  // The blanks around “Filled in” are gone, and “major” is what a new draft starts with, as nobody
  // chose a severity.
  expect(JSON.parse(text)).toMatchObject({ feedback: { title: 'Filled in', severity: 'major' } });
  expect(text).toContain('Something broke');
  expect(text).not.toContain('hunter2');
  // The draft is dropped before the dialog closes, so once the dialog is gone the next one has to
  // begin empty.
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  open();
  await screen.findByRole('dialog');
  expect(screen.queryByDisplayValue(/Filled in/)).toBeNull();
});
