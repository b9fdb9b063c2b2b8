import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';
import { type PodcastSeries, podcastCommunityService } from '../podcastCommunityService.ts';
import { editSeries } from './editSeries.ts';

interface SeriesMenuProps {
  podcast: Podcast;
  series: PodcastSeries;
}

/** For those who gather episodes. */
export function SeriesMenu({ podcast, series }: SeriesMenuProps) {
  const { t } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const [isAsked, setAsked] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const { id, title } = series;

  async function remove() {
    setBusy(true);
    const answer = await podcastCommunityService.deleteSeries(id);
    setBusy(false);
    setAsked(false);
    if (answer.ok) podcast.library.reload();
    else pushFailure(answer.error);
  }
  return (
    <>
      <MenuButton
        icon="more"
        size="s"
        label={t('episode.options', { title })}
        items={[
          { icon: 'edit', label: tCommon('action.edit'), onSelect: () => editSeries(shell, podcast, series) },
          { icon: 'trash', label: `${tCommon('action.delete')}…`, tone: 'danger', onSelect: () => setAsked(true) },
        ]}
      />
      <ConfirmDialog
        open={isAsked}
        busy={isBusy}
        tone="danger"
        title={t('series.delete')}
        body={t('series.deleteHint')}
        verb={tCommon('action.delete')}
        onClose={() => setAsked(false)}
        onConfirm={() => void remove()}
      />
    </>
  );
}
