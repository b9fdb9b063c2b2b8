import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { CommunityFace } from '../CommunityFace.tsx';
import type { CommunityShareItem } from '../shareRecords.ts';

interface CommunityShareRowProps {
  share: CommunityShareItem;
  /** Counted from 1. */
  place: number;
  /** Shows all that was said. */
  onOpen(): void;
}

/** What somebody said about a product, in one line. */
export function CommunityShareRow({ share, place, onOpen }: CommunityShareRowProps) {
  const { t } = useTranslation('sharing');
  const { source, community, channel, author, body } = share;
  const { createdAt } = source;
  const name = author?.displayName || author?.username || t('person');
  const title = `${community.name} · #${channel.name}`;
  const detail = t('shares.said', { name, text: body.trim() || t('shares.wordless') });
  return (
    <ListRow
      start={<CommunityFace community={community} />}
      title={title}
      detail={detail}
      end={
        <>
          <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
          {t('shares.previewVerb')}
        </>
      }
      aria-haspopup="dialog"
      aria-label={t('shares.previewAria', { place })}
      aria-description={`${title}. ${detail}`}
      onClick={onOpen}
    />
  );
}
