import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { DesktopRoot } from './DesktopRoot.tsx';

const countKey = 'zuvan:safe-mode:startup-crash-count';

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.setItem(countKey, '1');
});
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

const application = Promise.resolve(() => <h1>The application</h1>);

async function open() {
  const page = render(
    <I18nProvider locale="en">
      <DesktopRoot application={application} />
    </I18nProvider>,
  );
  await act(() => application);
  return page;
}

test('a start counts as stable once the application has lasted', async () => {
  const { unmount } = await open();
  expect(screen.getByText('The application')).toBeTruthy();
  unmount();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(localStorage.getItem(countKey)).toBe('1');
  await open();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(localStorage.getItem(countKey)).toBe('0');
});

test('safe mode doesn’t end by itself', async () => {
  localStorage.setItem(countKey, '2');
  await open();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(localStorage.getItem(countKey)).toBe('2');
});
