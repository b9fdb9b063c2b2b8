import { act, render } from '@testing-library/react';
import { memo } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { LocalizedPage } from './LocalizedPage.tsx';

afterEach(() => void vi.useRealTimers());

const Message = memo(function Message({ time }: { time: string }) {
  useTranslation('common');
  return dateTimeService.formatMessageTime(time);
});

test('whoever leaves the application open overnight doesn’t read last night’s messages as today’s', () => {
  vi.useFakeTimers({ now: new Date(2025, 5, 13, 23, 50) });
  const { container } = render(
    <LocalizedPage>
      <Message time={new Date(2025, 5, 13, 23, 40).toISOString()} />
    </LocalizedPage>,
  );
  expect(container.textContent).not.toContain('Fri');
  act(() => void vi.advanceTimersByTime(11 * 60_000));
  expect(container.textContent).toContain('Fri');
});
