/*
 * Lets people choose a month and a kind of streams and lists the creators with the most support
 * for that choice. Both choices are local state and go to the league service as one request, whose
 * reply also names the month it is for. That month, and not the chosen one, is handed to the rows,
 * because the choice may be empty while a row needs a real month to ask for supporters.
 */
import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { isLiveShareCategory, liveShareCategories } from '#live/shares/liveScreenShareLiveness.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { listMonths, writeMonth } from './months.ts';
import { RankedCreatorRow } from './parts/RankedCreatorRow.tsx';
import { supportLeagueService } from './supportLeagueService.ts';
import './LiveKivoMonthlyRanking.css';

interface LiveKivoMonthlyRankingProps extends DialogProps {
  /** What the person is looking at. Anything but a kind of streams stands for all. */
  category?: string | null;
}

/** Who got the most support in a month, and from whom. */
export function LiveKivoMonthlyRanking({ category = null, onClose }: LiveKivoMonthlyRankingProps) {
  const { t: tNow } = liveNowText.useTexts();
  // The initializer runs on the first render only: a `category` that changes later doesn't move
  // the choice. Null or an unknown word gives the empty choice, which is the option for all.
  const [kind, setKind] = useState(() => (isLiveShareCategory(category) ? category : ''));
  const { t, locale } = useTranslation('publisher');
  // Empty stands for the present month, whose option has the empty value too.
  const [month, setMonth] = useState('');
  // A single id, so opening one row closes the one before.
  const [openId, setOpenId] = useState<string | null>(null);
  // Both choices are part of the key. An empty one is sent as null, not as an empty string.
  const ranking = useLoaded(`${month} ${kind}`, () => supportLeagueService.listRanking(month || null, kind || null));
  // Choosing the oldest month makes the list longer: in February 2026 it first holds 12 months
  // down to March 2025, and with that one chosen 23, down to April 2024. Places are counted from
  // the order of the entries.
  return (
    <Dialog
      open
      title={t('ranking.title')}
      description={t('ranking.description')}
      className="creator-league"
      onClose={onClose}
    >
      <Select
        aria-label={t('ranking.month')}
        value={month}
        options={listMonths(month).map((value, at) => ({ value: at ? value : '', label: writeMonth(value, locale) }))}
        onChange={setMonth}
      />
      <Select
        aria-label={tNow('filter.category')}
        value={kind}
        options={[
          { value: '', label: t('ranking.allCategories') },
          ...liveShareCategories.map(value => ({ value, label: tNow(`category.${value}`) })),
        ]}
        onChange={setKind}
      />
      <WhenLoaded loaded={ranking} skeleton={<Skeleton rows={5} />}>
        {({ monthStart, entries }) =>
          entries.length ? (
            <ol aria-label={t('ranking.title')}>
              {entries.map((creator, at) => (
                <RankedCreatorRow
                  key={creator.creatorId}
                  creator={creator}
                  monthStart={monthStart}
                  place={at + 1}
                  isOpen={creator.creatorId === openId}
                  onToggle={() => setOpenId(creator.creatorId === openId ? null : creator.creatorId)}
                  onLeave={onClose}
                />
              ))}
            </ol>
          ) : (
            <EmptyRoom scene="microphone" small title={t('ranking.empty')} />
          )
        }
      </WhenLoaded>
    </Dialog>
  );
}
