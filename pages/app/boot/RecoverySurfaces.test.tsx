import { fireEvent, render, screen, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { loggingService } from '#core/logging/loggingService.ts';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { RecoverySurfaces } from './RecoverySurfaces.tsx';
// On a busy machine its code would otherwise take longer than the tests wait.
import './recovery/CrashRecoveryDialog.tsx';

beforeEach(() => void vi.stubGlobal('location', { search: '', reload: vi.fn() }));
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
  delete document.documentElement.dataset.runtime;
});

const open = () =>
  render(
    <I18nProvider locale="de">
      <RecoverySurfaces />
    </I18nProvider>,
  );

test('tells of a crash until somebody has read it', async () => {
  const entry = loggingService.captureException(new RangeError('of Ada'));
  crashRecoveryStore.recordCrash(new RangeError('of Ada'), entry);
  const { unmount } = open();
  const dialog = await screen.findByRole('dialog');
  expect(dialog.textContent).toContain('RangeError');
  expect(dialog.textContent).not.toContain('of Ada');
  fireEvent.click(await screen.findByRole('button', { name: 'Normal weitermachen' }));
  expect(screen.queryByRole('dialog')).toBeNull();
  unmount();
  open();
  expect(document.body.textContent).toBe('');
});

test('the settings are reset only by somebody who has read what that means', async () => {
  const setInterfaceScale = vi.fn(async (scale: number) => ({ ok: true, scale }));
  vi.stubGlobal('zuvanDesktop', { appearance: { setInterfaceScale } });
  settingsService.updateAppearanceSettings({ density: 'compact' });
  crashRecoveryStore.recordCrash(new Error(), loggingService.captureException(new Error()));
  open();
  fireEvent.click(await screen.findByRole('button', { name: 'Lokale Einstellungen zurücksetzen' }));
  const question = await screen.findByRole('alertdialog');
  await within(question).findByText(/auch auf deinen anderen Geräten/);
  expect(settingsService.getSettings().appearanceSettings.density).toBe('compact');
  fireEvent.click(within(question).getByRole('button', { name: 'Lokale Einstellungen zurücksetzen' }));
  expect(settingsService.getSettings().appearanceSettings.density).toBe('comfortable');
  expect(setInterfaceScale).toHaveBeenCalledWith(1);
});

test('safe mode names its reason and what it pauses, and ends with a restart that tells nothing again', async () => {
  crashRecoveryStore.recordCrash(new Error(), loggingService.captureException(new Error()));
  localStorage.setItem('zuvan:safe-mode:startup-crash-count', '2');
  const { unmount } = open();
  const banner = await screen.findByText(/konnte mehrmals nicht starten/);
  expect(banner.parentElement?.textContent).toMatch(/Infobereich pausiert.*Sprachräume pausiert/);
  unmount();

  document.documentElement.dataset.runtime = 'web';
  open();
  expect((await screen.findByText(/Sprachräume pausiert/)).textContent).not.toContain('Infobereich');
  fireEvent.click(screen.getByRole('button', { name: 'Normal neu starten' }));
  expect(location.reload).toHaveBeenCalled();
  expect(localStorage.getItem('zuvan:safe-mode:startup-crash-count')).toBeNull();
  expect(crashRecoveryStore.shouldShowRecoveryDialog()).toBe(false);
});
