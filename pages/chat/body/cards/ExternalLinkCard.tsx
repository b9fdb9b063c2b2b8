import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import { type ReadyLinkPreview, safePreviewImageUrl } from '../../links/externalLinkPreviewClient.ts';
import type { ExternalLinkTarget } from '../../links/externalLinks.ts';
import './card.css';
import './ExternalLinkCard.css';

interface ExternalLinkCardProps {
  target: ExternalLinkTarget;
  result: ReadyLinkPreview;
  compact?: boolean | undefined;
  /** It stands in a draft and leads nowhere. */
  composing?: boolean | undefined;
}

/** What the page behind an address says of itself. */
export function ExternalLinkCard({ target, result, compact, composing }: ExternalLinkCardProps) {
  const { t } = useTranslation('common');
  const { locale } = useUiSurroundings();
  const [hasFailed, setFailed] = useState(false);
  const { finalUrl, description, siteName, image } = result;
  const domain = result.domain || target.domain;
  const title = result.title || domain;
  const picture = hasFailed ? null : safePreviewImageUrl(image);
  const isWide = picture && image && image.width >= 400 && image.height >= 209;
  const hasName = siteName && siteName.toLowerCase() !== domain.toLowerCase();
  const looks = {
    className: 'chat-card chat-page',
    'data-kind': 'page',
    'data-compact': compact || undefined,
    'data-wide': (isWide && !compact) || undefined,
  };
  const content = (
    <>
      {picture && <PageImage src={picture} alt="" onError={() => setFailed(true)} />}
      <div>
        <small className="chat-page-site">
          <i>{[...domain][0]?.toLocaleUpperCase(locale)}</i>
          <span>{hasName ? `${siteName} · ${domain}` : domain}</span>
          <Icon name="externalLink" size={12} />
        </small>
        <strong>{title}</strong>
        {description && <p className="chat-card-summary">{description}</p>}
      </div>
    </>
  );
  if (composing) {
    return (
      <div {...looks} aria-hidden>
        {content}
      </div>
    );
  }
  return (
    <OutsideLink {...looks} href={finalUrl} aria-label={`${title} — ${domain} (${t('preview.externalLink')})`}>
      {content}
    </OutsideLink>
  );
}
