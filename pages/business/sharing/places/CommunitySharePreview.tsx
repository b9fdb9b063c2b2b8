import { useState } from 'react';
import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { CommunityFace } from '../CommunityFace.tsx';
import type { CommunityShareItem } from '../shareRecords.ts';

interface CommunitySharePreviewProps {
  share: CommunityShareItem;
  /** When it leads away from here. */
  onLeave(): void;
}

/** All that somebody said about a product, and the way to where they said it. */
export function CommunitySharePreview({ share, onLeave }: CommunitySharePreviewProps) {
  const { t } = useTranslation('sharing');
  const [opening, setOpening] = useState<'running' | 'failed'>();
  const shell = useShell();
  const { source, community, channel, author, body } = share;
  const { communityId, channelId, messageId, createdAt, editedAt } = source;

  async function open() {
    setOpening('running');
    const isThere = await followIntoCommunity(shell, { type: 'community', communityId, channelId, messageId });
    setOpening(isThere ? undefined : 'failed');
    if (isThere) onLeave();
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
      <Button icon="externalLink" aria-label={t('shares.openAria')} onClick={open}>
        {t(opening === 'running' ? 'card.opening' : 'shares.open')}
      </Button>
      {opening === 'failed' && <p role="status">{t('shares.notOpened')}</p>}
    </article>
  );
}
