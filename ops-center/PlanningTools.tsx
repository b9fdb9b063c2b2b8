import { type KeyboardEvent, useEffect, useRef } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Kbd } from '#ui/controls/Kbd.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { moveBetweenStops } from '#ui/layout/oneTabStop.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { RecordDetail } from './dialogs/RecordDetail.tsx';
import { findRecords } from './frame/findRecords.ts';
import { statusNames } from './frame/names.ts';
import { usePlanning } from './frame/planningContext.ts';
import { displaySeedRecord } from './plan/seeds.ts';
import { pending } from './plan/vocabulary.ts';
import '#ui/layers/Popup.css';
import './PlanningTools.css';

const mostFound = 6;

/** Finds records, and leads to those that wait for a decision. `hasShortcut` where Ctrl+K means this search. */
export function PlanningTools({ hasShortcut }: { hasShortcut?: boolean }) {
  const { t, plan, query, search, show, go } = usePlanning();
  const field = useRef<HTMLInputElement>(null);
  const found = query.trim() ? findRecords(plan.records, query, t).slice(0, mostFound) : undefined;
  const isWaiting = plan.records.some(({ status }) => status === pending);

  useEffect(() => {
    if (!hasShortcut) return;
    const focusField = (event: globalThis.KeyboardEvent) => {
      if (event.key.toLowerCase() !== 'k' || !(event.ctrlKey || event.metaKey)) return;
      event.preventDefault();
      field.current?.focus();
    };
    document.addEventListener('keydown', focusField);
    return () => document.removeEventListener('keydown', focusField);
  }, [hasShortcut]);

  const enterResults = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    field.current?.closest('.planning-search')?.querySelector<HTMLElement>('button[data-arrow-stop]')?.focus();
  };
  return (
    <div className="planning-tools">
      <div className="planning-search">
        <SearchInput
          ref={field}
          autoComplete="off"
          placeholder={t('search')}
          value={query}
          onChange={search}
          onKeyDown={enterResults}
          end={hasShortcut && <Kbd>Ctrl K</Kbd>}
        />
        {found && (
          // biome-ignore lint/a11y/noStaticElementInteractions: the arrow keys move between the buttons in it
          <div className="ui-popup planning-found" onKeyDown={moveBetweenStops}>
            {found.map(record => {
              const { id, title, status } = displaySeedRecord(record, t);
              return (
                <ListRow
                  key={id}
                  title={title}
                  detail={`${id} · ${t(`status.${statusNames[status]}`)}`}
                  onClick={() => {
                    // The focus comes back to the field, as the results go with it.
                    field.current?.focus();
                    show(<RecordDetail id={id} />);
                  }}
                />
              );
            })}
            {!found.length && <p role="status">{t('noMatchingPlan')}</p>}
          </div>
        )}
      </div>
      <IconButton
        icon="bell"
        label={t('pendingDecisions')}
        filled={isWaiting}
        onClick={() => go('operations', { status: pending })}
      />
    </div>
  );
}
