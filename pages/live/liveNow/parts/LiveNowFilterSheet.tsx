import { useState } from 'react';
import { SUPPORTED_UI_LANGUAGES } from '#contract/languages.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { LiveNowSort } from '#creator/directory/liveNowRecords.ts';
import { publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { liveShareCategories } from '../../shares/liveScreenShareLiveness.ts';
import { nameLiveLanguage } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { everything, type LiveNowQuery, liveNowResults } from './createLiveNowResults.ts';
import { fitsLiveQuery } from './fitsLiveQuery.ts';
import { HiddenCommunities } from './HiddenCommunities.tsx';
import './LiveNowFilterSheet.css';

/** Whoever goes through the choices hasn't decided yet. */
const pauseBeforeCount = 200;

interface LiveNowFilterSheetProps {
  query: LiveNowQuery;
  onApply(query: LiveNowQuery): void;
  onClose(): void;
}

/** Narrows the streams. It says how many fit before anything changes behind it. */
export function LiveNowFilterSheet({ query, onApply, onClose }: LiveNowFilterSheetProps) {
  const { t, locale } = liveNowText.useTexts();
  const [draft, setDraft] = useState(query);
  const change = (changes: Partial<LiveNowQuery>) => setDraft({ ...draft, ...changes });
  const { category, language, followingOnly, sort } = draft;
  const { use } = useShell();
  const { uncounted } = use(liveNowResults).getSnapshot();
  const followed = use(followedUsers).getSnapshot();
  // The directory counts what members share among themselves only where somebody asks for just that.
  const others = category === 'communities' ? [] : uncounted.filter(share => fitsLiveQuery(share, draft, followed));
  const fitting = useLoaded(`${category} ${language} ${followingOnly}`, async signal => {
    await new Promise(done => setTimeout(done, pauseBeforeCount));
    return signal.aborted ? { ok: true, data: 0 } : publisherLiveNowService.countPublisherLiveNow(draft);
  });
  useFailure(fitting);
  const languages = SUPPORTED_UI_LANGUAGES.map(code => ({
    value: code as string,
    label: nameLiveLanguage(code, locale) ?? code,
  }));
  return (
    <Dialog
      open
      title={t('filter.filters')}
      className="live-now-filter"
      onClose={onClose}
      actions={
        <>
          <Button kind="quiet" onClick={() => setDraft({ ...everything, search: query.search })}>
            {t('empty.clearFilters')}
          </Button>
          <Button kind="primary" onClick={() => onApply(draft)}>
            {t('filter.apply')}
          </Button>
        </>
      }
    >
      <Field label={t('filter.category')}>
        <div className="live-now-chips">
          <Chip pressed={category === null} onClick={() => change({ category: null })}>
            {t('filter.all')}
          </Chip>
          {liveShareCategories.map(id => (
            <Chip key={id} pressed={category === id} onClick={() => change({ category: id })}>
              {t(`category.${id}`)}
            </Chip>
          ))}
        </div>
      </Field>
      <Field label={t('filter.language')} hint={t('filter.languageHint')}>
        <Select
          options={[{ value: '', label: t('filter.all') }, ...languages]}
          value={language}
          onChange={chosen => change({ language: chosen })}
        />
      </Field>
      <Switch
        checked={followingOnly}
        label={t('filter.followingOnly')}
        onChange={chosen => change({ followingOnly: chosen })}
      />
      <Field label={t('filter.sort')}>
        <Select<LiveNowSort>
          options={[
            { value: 'viewers', label: t('filter.viewers') },
            { value: 'newest', label: t('filter.newest') },
          ]}
          value={sort}
          onChange={chosen => change({ sort: chosen })}
        />
      </Field>
      <HiddenCommunities />
      <p role="status">
        {fitting.state === 'there'
          ? t('results.matching', { count: fitting.data + others.length })
          : t(fitting.state === 'waiting' ? 'state.loadingMore' : 'state.sectionFailed')}
      </p>
    </Dialog>
  );
}
