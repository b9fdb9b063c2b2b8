import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { CommunityFace } from '../CommunityFace.tsx';
import type { CommunityShare } from '../shareRecords.ts';

interface CommunitySharePreviewProps {
  share: CommunityShare;
  /** When it leads away from here. */
  onLeave(): void;
}

/** All that somebody said about a product, and the way to where they said it. */
export function CommunitySharePreview({ share, onLeave }: CommunitySharePreviewProps) {
  const { t } = useTranslation('sharing');
  const shell = useShell();
  const { source, community, channel, author, body } = share;
  const { communityId, channelId, messageId, createdAt, editedAt } = source;

  async function open() {
    if (await followIntoCommunity(shell, { type: 'community', communityId, channelId, messageId })) onLeave();
  }
  return (
    <article className="business-share-preview">
      <header>
        <CommunityFace community={community} />
        <p>
          <b>{`${community.name} · #${channel.name}`}</b>
          <small>
            {author?.displayName || author?.username || t('person')} ·{' '}
            <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
            {editedAt && ` · ${t('shares.edited')}`}
          </small>
        </p>
      </header>
      <p>{body.trim() || t('shares.wordless')}</p>
      <Button icon="externalLink" onClick={open}>
        {t('shares.open')}
      </Button>
    </article>
  );
}
