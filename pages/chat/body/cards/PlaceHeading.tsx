import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityPreview, EventPreview } from '../../links/linkPreview.ts';

interface PlaceHeadingProps {
  name: string;
  preview: CommunityPreview | EventPreview;
  /** The way there. What follows the heading has the whole width. */
  children: ReactNode;
}

/** What a community or an event is called, who gets in, and its address. */
export function PlaceHeading({ name, preview, children }: PlaceHeadingProps) {
  const { privacyLabel, visibility, canonicalUrl } = preview;
  const { t } = useTranslation('common');
  const openness = privacyLabel === 'invite' ? 'invite' : visibility === 'public' ? 'public' : 'private';
  return (
    <header>
      <div>
        <div className="chat-card-name">
          <strong>{name}</strong>
          <Tag tone={openness === 'public' ? 'accent' : 'neutral'}>{t(`preview.visibility.${openness}`)}</Tag>
        </div>
        <small>{canonicalUrl.replace(/^https:\/\//, '')}</small>
      </div>
      {children}
    </header>
  );
}
