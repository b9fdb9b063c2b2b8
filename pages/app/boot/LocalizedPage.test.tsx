import { act, render, screen } from '@testing-library/react';
import { memo } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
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

test.each([
  ['24h', '19:05'],
  ['12h', '7:05 PM'],
] as const)('whoever wants a clock of %s also plans by it', (timeFormat, shown) => {
  const format = { language: 'en', dateStyle: 'system' } as const;
  dateTimeService.configure({ ...format, timeFormat });
  render(
    <LocalizedPage>
      <DateTimeField value={new Date(2025, 5, 14, 19, 5)} onChange={vi.fn()} />
    </LocalizedPage>,
  );
  expect(screen.getByLabelText('Time')).toHaveProperty('value', shown);
  dateTimeService.configure({ ...format, timeFormat: 'system' });
});
