import { render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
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

const App = () => <h1>The application</h1>;

test('a start counts as stable once the application has lasted', () => {
  render(<DesktopRoot App={App} />).unmount();
  vi.advanceTimersByTime(60_000);
  expect(localStorage.getItem(countKey)).toBe('1');
  render(<DesktopRoot App={App} />);
  vi.advanceTimersByTime(10_000);
  expect(localStorage.getItem(countKey)).toBe('0');
});

test('safe mode doesn’t end by itself', () => {
  localStorage.setItem(countKey, '2');
  render(<DesktopRoot App={App} />);
  vi.advanceTimersByTime(60_000);
  expect(localStorage.getItem(countKey)).toBe('2');
});
