import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ReportForm } from './ReportForm.tsx';
import type { Report, ReportReceipt } from './report.ts';

const answers: ServiceResult<ReportReceipt>[] = [failure('NETWORK'), failure('READ_EXPIRED'), failure('RATE_LIMITED')];
const sent: (Report & { version: number })[] = [];
const context = {
  state: 'there' as const,
  data: { data: { contextDigest: 'a' }, until: Number.POSITIVE_INFINITY },
  reload: vi.fn(),
  update: vi.fn(),
};

/** Its business changes it right after somebody has reported it. */
function Product() {
  const [version, setVersion] = useState(1);
  const send = async (report: Report) => {
    sent.push({ ...report, version });
    setVersion(version + 1);
    return answers.shift()!;
  };
  return <ReportForm title="Report" context={context} send={send} onClose={vi.fn()} />;
}

test('a report that got lost is sent again as it was, and is free again once the backend refuses it', async () => {
  renderInShell(<Product />);
  const reason = screen.getByRole<HTMLInputElement>('textbox', { name: /reason/ });
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  fireEvent.change(reason, { target: { value: 'It bites' } });
  press('Send report');
  await vi.waitFor(() => press('Retry the same report'));
  await vi.waitFor(() => expect(reason.disabled).toBe(false));
  expect(context.reload).toHaveBeenCalledTimes(2);
  press('Send report');
  await vi.waitFor(() => expect(sent).toHaveLength(3));
  const [first, second, third] = sent.map(({ requestId }) => requestId);
  expect([second === first, third === first, reason.value]).toEqual([true, false, 'It bites']);
  expect(sent.map(({ version }) => version)).toEqual([1, 1, 2]);
});

test('whoever has written too much, or pasted what nobody can read, learns why the report can’t go', () => {
  const context = { state: 'waiting' as const, reload: vi.fn(), update: vi.fn() };
  renderInShell(<ReportForm title="Report" context={context} send={vi.fn()} onClose={vi.fn()} />);
  const say = ([reason, details]: readonly [string, string]) => {
    fireEvent.change(screen.getByRole('textbox', { name: /reason/ }), { target: { value: reason } });
    fireEvent.change(screen.getByRole('textbox', { name: /optional/ }), { target: { value: details } });
  };
  for (const fault of [
    ['It bites', 'And\u0007stings'],
    ['x'.repeat(81), ''],
  ] as const) {
    say(fault);
    screen.getByText(/Use 2–80 characters .* Remove invisible control characters/);
  }
  say(['🐝'.repeat(80), '']);
  expect(screen.queryByText(/Remove invisible control characters/)).toBeNull();
});
