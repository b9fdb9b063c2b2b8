import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { askBeforeClosing } from '../entrance/askBeforeClosing.ts';
import { VersionGate } from './VersionGate.tsx';

const old = { minimumSupportedVersion: '900.0.0', recommendedClientVersion: '900.0.0', latestVersion: '901.0.0' };
const aging = { ...old, minimumSupportedVersion: '0.0.1' };
const show = () =>
  render(
    <I18nProvider locale="en">
      <VersionGate />
    </I18nProvider>,
  );

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  remoteConfigService.applyConfig({}, 'defaults');
});

test('insists on an update only when the servers say so themselves', async () => {
  remoteConfigService.applyConfig(old, 'cache');
  const { unmount } = show();
  expect(screen.queryByRole('alertdialog')).toBeNull();
  unmount();
  remoteConfigService.applyConfig(old);
  show();
  expect((await screen.findByRole('alertdialog')).textContent).toContain('900.0.0');
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  vi.spyOn(remoteConfigService, 'refresh').mockImplementation(async () => remoteConfigService.getSnapshot());
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect((await screen.findByRole('alert')).textContent).toMatch(/^We couldn’t check/);
});

test('nobody is heard by others behind it: it waits until they have left', async () => {
  const leave = askBeforeClosing(async () => true);
  remoteConfigService.applyConfig(old);
  show();
  await vi.dynamicImportSettled();
  expect(screen.queryByRole('alertdialog')).toBeNull();
  act(leave);
  await screen.findByRole('alertdialog');
});

test('a recommended update can wait', async () => {
  remoteConfigService.applyConfig(aging);
  show();
  expect((await screen.findByRole('status')).textContent).toBe(
    'A new version of Corvela is ready (Latest version 901.0.0)',
  );
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }));
  expect(screen.queryByRole('status')).toBeNull();
});

test('what the computer has loaded already is installed from wherever people hear of it', async () => {
  const state = { status: 'ready_to_install', enabled: true, version: '901.0.0', progress: 100 };
  const answer = async () => ({ ok: true, state });
  const install = vi.fn(answer);
  const updates = { getState: answer, check: answer, install, onStateChange: () => () => {} };
  vi.stubGlobal('zuvanDesktop', { updates });
  const { unmount } = show();
  fireEvent.click(await screen.findByRole('button', { name: 'Restart and install' }));
  expect(install).toHaveBeenCalledTimes(1);
  unmount();

  remoteConfigService.applyConfig(old);
  show();
  await screen.findByRole('alertdialog');
  fireEvent.click(await screen.findByRole('button', { name: 'Restart and install' }));
  expect(install).toHaveBeenCalledTimes(2);
  expect(screen.queryByText(/^Download the latest version/)).toBeNull();
});
