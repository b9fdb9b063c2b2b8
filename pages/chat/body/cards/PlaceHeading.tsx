import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityPreview, EventPreview } from '../../links/linkPreview.ts';

interface PlaceHeadingProps {
  name: string;
  preview: CommunityPreview | EventPreview;
}

/** What a community or an event is called, who gets in, and its address. */
export function PlaceHeading({ name, preview: { privacyLabel, visibility, canonicalUrl } }: PlaceHeadingProps) {
  const { t } = useTranslation('common');
  const openness = privacyLabel === 'invite' ? 'invite' : visibility === 'public' ? 'public' : 'private';
  return (
    <>
      <div className="chat-card-name">
        <strong>{name}</strong>
        <Tag tone={openness === 'public' ? 'accent' : 'neutral'}>{t(`preview.visibility.${openness}`)}</Tag>
      </div>
      <small>{canonicalUrl.replace(/^https:\/\//, '')}</small>
    </>
  );
}
