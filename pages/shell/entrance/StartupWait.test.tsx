import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { StartupWait } from './StartupWait.tsx';

test('a start that waits for one thing after the other is one wait to people', () => {
  // Long after whatever other tests have waited for.
  const start = performance.now() + 60_000;
  const clock = vi.spyOn(performance, 'now');
  const waitFrom = (begin: number, end: number) => {
    clock.mockReturnValue(start + begin);
    const { unmount } = render(<StartupWait />, {
      wrapper: ({ children }) => <I18nProvider locale="en">{children}</I18nProvider>,
    });
    const { animationDelay } = screen.getByRole('status').style;
    clock.mockReturnValue(start + end);
    unmount();
    return animationDelay;
  };
  expect([waitFrom(1000, 2000), waitFrom(2100, 2200), waitFrom(9000, 9100)]).toEqual(['400ms', '-700ms', '400ms']);
  clock.mockRestore();
});
