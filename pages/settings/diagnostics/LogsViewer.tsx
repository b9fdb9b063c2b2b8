/*
 * Lists the log with filters for level, source and text, shows one chosen entry in detail, and
 * copies, exports or clears. Entries come from useLogs; the sources, the shown rows and the chosen
 * entry are worked out from them on each render, so they follow new entries without state of their
 * own. Copying passes through redact, as does the metadata in the detail. Exporting takes what the
 * service gives and pays no heed to the filters.
 */
import { useState } from 'react';
import { fileService } from '#chat/files/fileService.ts';
import { fileTimeStamp } from '#core/download/offerDownload.ts';
import { type LogEntry, loggingService } from '#core/logging/loggingService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { useLogs } from './useLogs.ts';
import './LogsViewer.css';

/**
 * 'all' is a choice of the filter and no level of an entry, which is why it has a label key of its
 * own.
 */
const levels = ['all', 'debug', 'info', 'warn', 'error'] as const;
const redact = (value: unknown) => JSON.stringify(loggingService.redactDiagnosticsValue(value), null, 2);

/** What Corvela has noted since it started, for those who look for a reason. */
export function LogsViewer() {
  const { t } = useSettingsTranslation();
  const shell = useShell();
  const [entries, clear] = useLogs();
  const [level, setLevel] = useState<(typeof levels)[number]>('all');
  const [source, setSource] = useState('all');
  const [query, setQuery] = useState('');
  // The id is kept rather than the entry, so the choice holds when the list is read anew.
  const [chosenId, setChosenId] = useState<string>();
  // An entry without a source yields an empty array, which flatMap drops; the Set then leaves each
  // name once. Sources b, none, a, b become a, b.
  const sources = [...new Set(entries.flatMap(entry => entry.source ?? []))].sort();
  const wanted = query.trim().toLowerCase();
  // An entry must pass all three filters. Text is sought in message and source, without regard to
  // case, but not in metadata; an empty query is part of every string and so lets everything
  // through. The result is turned around, so the last entry of the log stands on top.
  const shown = entries
    .filter(entry => level === 'all' || entry.level === level)
    .filter(entry => source === 'all' || entry.source === source)
    .filter(entry => `${entry.message} ${entry.source ?? ''}`.toLowerCase().includes(wanted))
    .toReversed();
  // Sought among all entries, not the shown ones: a chosen entry keeps its detail and can be
  // copied while a filter hides its row. Once it has left the log, this is undefined and the hint
  // comes back.
  const chosen = entries.find(({ id }) => id === chosenId);

  const copy = (value: unknown, done: string) => void copyWithNotice(redact(value), done);
  async function save() {
    const answer = await fileService.saveText(
      `zuvan-redacted-logs-${fileTimeStamp()}.json`,
      loggingService.exportLogs(),
    );
    // Failure comes before cancelling, because canceled is read only from an answer that is ok.
    if (!answer.ok) pushToast(t('error.ipcUnavailable'), 'error');
    else if (answer.canceled) pushToast(t('logs.exportCanceled'), 'info');
    else pushToast(t('logs.exported'), 'success');
  }
  async function askToClear() {
    const question = { title: t('common.clear'), body: t('confirm.clearLogs'), verb: t('common.clear') };
    // Anything but a yes ends here, before the log or the choice is touched.
    if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return;
    clear();
    // Without this the id of an entry that is gone would stay in state.
    setChosenId(undefined);
    pushToast(t('logs.cleared'), 'info');
  }

  return (
    <section id="diagnostics-logs" aria-label={t('logs.sectionAria')}>
      <h3>{t('logs.title')}</h3>
      <div className="settings-log-filters">
        <SearchInput
          value={query}
          onChange={setQuery}
          placeholder={t('logs.searchPlaceholder')}
          aria-label={t('logs.searchAria')}
        />
        <Select
          aria-label={t('logs.filterLevelAria')}
          value={level}
          options={levels.map(value => ({
            value,
            label: t(value === 'all' ? 'logs.allLevels' : `logs.level.${value}`),
          }))}
          onChange={setLevel}
        />
        <Select
          aria-label={t('logs.filterSourceAria')}
          value={source}
          options={['all', ...sources].map(value => ({ value, label: value === 'all' ? t('logs.allSources') : value }))}
          onChange={setSource}
        />
      </div>
      <ul className="settings-logs" aria-label={t('logs.listAria')}>
        {shown.map(entry => (
          <LogRow
            key={entry.id}
            entry={entry}
            isChosen={entry.id === chosenId}
            onChoose={() => setChosenId(entry.id === chosenId ? undefined : entry.id)}
          />
        ))}
        {shown.length === 0 && <li>{t('logs.empty')}</li>}
      </ul>
      <div className="settings-log-detail" aria-live="polite">
        {chosen ? <LogDetail entry={chosen} /> : t('logs.hint')}
      </div>
      <div className="settings-actions">
        <Button disabled={!chosen} onClick={() => copy(chosen, t('logs.selectedCopied'))}>
          {t('logs.copySelected')}
        </Button>
        <Button disabled={!shown.length} onClick={() => copy(shown, t('logs.filteredCopied', { count: shown.length }))}>
          {t('logs.copyFiltered')}
        </Button>
        <Button onClick={() => void save()}>{t('common.export')}</Button>
        <Button tone="danger" onClick={() => void askToClear()}>
          {t('common.clear')}
        </Button>
      </div>
    </section>
  );
}

interface LogRowProps {
  entry: LogEntry;
  isChosen: boolean;
  onChoose(): void;
}

/**
 * Keeps no state: aria-pressed mirrors isChosen, and a press calls onChoose, with which the list
 * chooses this entry or, if it was chosen already, lets go of it.
 */
function LogRow({ entry: { timestamp, level, message, source }, isChosen, onChoose }: LogRowProps) {
  const { t } = useSettingsTranslation();
  return (
    <li>
      <button type="button" aria-pressed={isChosen} data-level={level} onClick={onChoose}>
        <time dateTime={timestamp} data-tooltip={dateTimeService.formatFullTimestamp(timestamp)}>
          {dateTimeService.formatMessageTime(timestamp)}
        </time>
        <span data-tooltip={message}>{message}</span>
        <small>
          {t(`logs.level.${level}`)} · {source ?? t('logs.defaultSource')}
        </small>
      </button>
    </li>
  );
}

/**
 * Shows the full time and message of the entry. Metadata is printed as indented JSON after redact,
 * and a text stands in where the entry has none.
 */
function LogDetail({ entry: { timestamp, level, message, source, metadata } }: { entry: LogEntry }) {
  const { t } = useSettingsTranslation();
  return (
    <>
      <b>
        {t(`logs.level.${level}`)} · {source ?? t('logs.defaultSource')}
      </b>
      <small>{dateTimeService.formatFullTimestamp(timestamp)}</small>
      <p>{message}</p>
      <pre>{metadata ? redact(metadata) : t('logs.noContext')}</pre>
    </>
  );
}
