/*
 * Tests the startup error boundary with a child that throws whenever it renders, and judges by the
 * screen, the stored values and the calls to a fake host. Reloading is stubbed and only counted,
 * so a second mount plays the part of the reloaded page. Storage carries the failure count between
 * those mounts, and the cleanup after each test keeps it from reaching the next one.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { DesktopStartupErrorBoundary } from './DesktopStartupErrorBoundary.tsx';

const writeText = vi.fn<(text: string) => Promise<object>>();

beforeEach(() => {
  // React reports caught render errors on the console, which would bury the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  vi.stubGlobal('location', { search: '', reload: vi.fn() });
  vi.stubGlobal('zuvanDesktop', { clipboard: { writeText } });
});
afterEach(() => {
  vi.restoreAllMocks();
  safeModeService.exitSafeMode();
  vi.unstubAllGlobals();
  localStorage.clear();
  sessionStorage.clear();
});

function Broken({ message }: { message: string }): never {
  throw new Error(message);
}

/** A start of the page that fails. */
function fail(message: string, language?: string) {
  if (language) localStorage.setItem('zuvan-settings', JSON.stringify({ appearanceSettings: { language } }));
  return render(
    <DesktopStartupErrorBoundary>
      <Broken message={message} />
    </DesktopStartupErrorBoundary>,
  );
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('offers a retry first, and safe mode when that fails too', () => {
  const first = fail('Failed to fetch');
  expect(screen.getByRole('alert').textContent).toMatch(/Connection timed out.*log-/);
  press('Try again');
  expect(location.reload).toHaveBeenCalledTimes(1);
  expect(localStorage.getItem('zuvan:safe-mode:forced')).toBeNull();
  // Only the tree goes. The session storage stays, as it would after a reload, so the next failure
  // finds one already counted.
  first.unmount();

  fail('Failed to fetch');
  // The second failure raises the attempt to 2, which changes both the label and the action of the
  // large button.
  press('That still failed — try safe mode');
  expect(location.reload).toHaveBeenCalledTimes(2);
  expect(localStorage.getItem('zuvan:safe-mode:forced')).toBe('true');
  expect(localStorage.getItem('zuvan:safe-mode:startup-crash-count')).toBe('2');
});

test.each([
  ['de', true, 'Bericht kopiert', 'Support details copied'],
  ['de', false, 'Bericht kopieren', 'Support details could not be copied.'],
  ['tr', true, 'Kayıt kopyalandı', 'Destek bilgileri kopyalandı'],
])('copies the diagnostics in %s (%s)', async (language, ok, label, outcome) => {
  writeText.mockResolvedValue({ ok });
  fail('token=secret', language);
  // The fragment fits the copy button in German and in Turkish alike, so one query serves all
  // rows.
  fireEvent.click(screen.getAllByRole('button', { name: /kop/ })[0]!);
  await screen.findByRole('button', { name: label });
  expect((await screen.findByText(outcome, { exact: false })).getAttribute('data-failed')).toBe(String(!ok));
  expect(JSON.parse(writeText.mock.lastCall![0])).toHaveProperty('lastCrash.logId');
});
