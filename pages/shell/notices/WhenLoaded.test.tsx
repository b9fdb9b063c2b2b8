import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { WhenLoaded } from './WhenLoaded.tsx';

const load = vi.fn<() => Promise<ServiceResult<readonly string[]>>>();

function Names() {
  const names = useLoaded('names', load);
  return (
    <>
      <button type="button" onClick={names.reload}>
        Again
      </button>
      <WhenLoaded loaded={names} skeleton="Waiting" empty="Nobody">
        {all => all.join(', ')}
      </WhenLoaded>
    </>
  );
}

test('a list is awaited, failed, empty or there, and stays when it can’t be read again', async () => {
  const names = (data: readonly string[]) => load.mockResolvedValueOnce({ ok: true, data });
  const fail = (code: string) => load.mockResolvedValueOnce(failure(code, 'Names could not be read.'));
  const press = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
  const shown = () => document.body.textContent;

  fail('NAMES_FAILED');
  render(
    <I18nProvider locale="en">
      <Names />
    </I18nProvider>,
  );
  expect(shown()).toContain('Waiting');
  await screen.findByText('Something went wrong. Try again.');
  fail('PERMISSION_DENIED');
  await press('Retry');
  await screen.findByText('This content isn’t available.');
  names([]);
  await press('Retry');
  expect(shown()).toContain('Nobody');
  names(['Ada', 'Ben']);
  await press('Again');
  expect(shown()).toBe('AgainAda, Ben');
  fail('NETWORK');
  await press('Again');
  expect(shown()).toMatch(/Check your connection.*Ada, Ben/);
});
