import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { findFirstWeekday } from '#core/values/findFirstWeekday.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import './Calendar.css';

const dayLength = 86_400_000;

interface CalendarProps {
  /** Days are the first instant of their date in UTC, whatever the time zone of the field. */
  chosen: number | null;
  today: number;
  min: number;
  max: number;
  onPick: (day: number) => void;
}

const addMonths = (day: number, months: number) => {
  const date = new Date(day);
  const wanted = date.getUTCDate();
  date.setUTCDate(1);
  date.setUTCMonth(date.getUTCMonth() + months);
  const last = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 0)).getUTCDate();
  return date.setUTCDate(Math.min(wanted, last));
};

/** Whole weeks that hold the month of `day`. */
function findWeeks(day: number, firstWeekday: number): number[][] {
  const date = new Date(day);
  const first = date.setUTCDate(1);
  const start = first - ((new Date(first).getUTCDay() - firstWeekday + 7) % 7) * dayLength;
  const count = Math.ceil((addMonths(first, 1) - start) / dayLength / 7);
  return Array.from({ length: count }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => start + (week * 7 + weekday) * dayLength),
  );
}

export function Calendar({ chosen, today, min, max, onPick }: CalendarProps) {
  const { locale, texts } = useUiSurroundings();
  const [active, setActive] = useState(chosen ?? Math.max(min, today));
  const activeButton = useRef<HTMLButtonElement>(null);
  const movesFocus = useRef(false);
  useLayoutEffect(() => {
    if (movesFocus.current) activeButton.current?.focus();
    movesFocus.current = false;
  });

  const format = (day: number, options: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(locale, { ...options, timeZone: 'UTC' }).format(day);
  const weeks = findWeeks(active, findFirstWeekday(locale));
  const month = new Date(active).getUTCMonth();
  const moves: Record<string, () => number> = {
    ArrowLeft: () => active - dayLength,
    ArrowRight: () => active + dayLength,
    ArrowUp: () => active - 7 * dayLength,
    ArrowDown: () => active + 7 * dayLength,
    PageUp: () => addMonths(active, -1),
    PageDown: () => addMonths(active, 1),
    Home: () => weeks.find(week => week.includes(active))?.[0] ?? active,
    End: () => weeks.find(week => week.includes(active))?.[6] ?? active,
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const next = moves[event.key]?.();
    if (next === undefined) return;
    event.preventDefault();
    movesFocus.current = true;
    setActive(Math.min(max, Math.max(min, next)));
  };

  return (
    <div className="ui-calendar">
      <header>
        <b aria-live="polite">{format(active, { month: 'long', year: 'numeric' })}</b>
        <IconButton
          icon="chevronLeft"
          label={texts.previousMonth}
          size="s"
          onClick={() => setActive(addMonths(active, -1))}
        />
        <IconButton
          icon="chevronRight"
          label={texts.nextMonth}
          size="s"
          onClick={() => setActive(addMonths(active, 1))}
        />
      </header>
      <table onKeyDown={onKeyDown}>
        <thead>
          <tr>
            {weeks[0]?.map(day => (
              <th key={day} abbr={format(day, { weekday: 'long' })}>
                {format(day, { weekday: 'narrow' })}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {weeks.map(week => (
            <tr key={week[0]}>
              {week.map(day => (
                <td key={day}>
                  <button
                    type="button"
                    ref={day === active ? activeButton : undefined}
                    tabIndex={day === active ? 0 : -1}
                    data-dialog-initial-focus={day === active || undefined}
                    data-outside={new Date(day).getUTCMonth() !== month || undefined}
                    aria-label={format(day, { dateStyle: 'full' })}
                    aria-pressed={day === chosen}
                    aria-current={day === today ? 'date' : undefined}
                    disabled={day < min || day > max}
                    onClick={() => onPick(day)}
                  >
                    {new Date(day).getUTCDate()}
                  </button>
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
