import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { CommunityFace } from '../CommunityFace.tsx';
import type { CommunityShare } from '../shareRecords.ts';

interface CommunityShareRowProps {
  share: CommunityShare;
  /** When it leads away from here. */
  onOpen?: () => void;
}

/** What somebody said about a product. Leads to where they said it. */
export function CommunityShareRow({ share, onOpen }: CommunityShareRowProps) {
  const { t } = useTranslation('sharing');
  const shell = useShell();
  const { source, community, channel, author, body } = share;
  const { communityId, channelId, messageId, createdAt, editedAt } = source;
  const name = author?.displayName || author?.username || t('person');
  async function open() {
    if (await followIntoCommunity(shell, { type: 'community', communityId, channelId, messageId })) onOpen?.();
  }
  return (
    <ListRow
      start={<CommunityFace community={community} />}
      title={`${community.name} · #${channel.name}`}
      detail={t('shares.said', { name, text: body.trim() || t('shares.wordless') })}
      end={
        <>
          <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
          {editedAt && t('shares.edited')}
        </>
      }
      onClick={() => void open()}
    />
  );
}
