/*
 * Shows beside the daily table how the records behind one row are spread over their states. The
 * backend sends a plain list with one state per record, and the counting happens here while
 * rendering. Both the close button and the Aside report to onClose, so whether the pane is open is
 * decided by the parent.
 */
import { useEffect, useRef } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { adminReads, type Period } from '../adminReads.ts';
import type { DailyRecord } from '../adminRecords.ts';

interface StatesPaneProps {
  /**
   * The period is the one the table had when the row was opened. It goes into the request together
   * with kind and day.
   */
  record: DailyRecord & { readonly period: Period };
  onClose: () => void;
}

/** In which states the records of a day are. The backend looks at a hundred of them at most. */
export function StatesPane({ record, onClose }: StatesPaneProps) {
  const { t, locale } = useTranslation('admin');
  const texts = useUiTexts();
  const heading = useRef<HTMLHeadingElement>(null);
  const loaded = useLoaded('states', () => adminReads.listStates(record, record.period));
  // Moves the focus to the heading once, after mounting, so that keyboard and screen reader
  // continue inside the pane. The tabIndex of -1 lets the heading take focus without becoming a
  // tab stop.
  useEffect(() => heading.current?.focus(), []);
  // Used for the first row and for the states alike. With open, open, ready and a total of 250 the
  // rows read "3 / 250", then 2 for open and 1 for ready, in the order in which the states first
  // occur.
  const write = (count: number) => writeNumber(count, locale);
  return (
    <Aside label={t('details')} className="operator-admin-states" onClose={onClose}>
      <header>
        <div>
          <h2 ref={heading} tabIndex={-1}>
            {t(`kind.${record.kind}`)}
          </h2>
          <small>{dateTimeService.formatEventDay(record.day, { timeZone: 'UTC' })}</small>
        </div>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      <WhenLoaded loaded={loaded}>
        {states => (
          <KeyValue
            rows={[
              { label: t('details'), value: `${write(states.length)} / ${write(record.total)}` },
              ...[...new Set(states)].map(state => ({
                label: t(`state.${state}`),
                value: write(states.filter(one => one === state).length),
              })),
            ]}
          />
        )}
      </WhenLoaded>
    </Aside>
  );
}
