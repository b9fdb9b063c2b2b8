import { useMemo, useRef, useState } from 'react';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import { type ExternalLinkPreviewResult, externalLinkPreviewClient } from '../links/externalLinkPreviewClient.ts';
import type { ExternalLinkTarget } from '../links/externalLinks.ts';
import { findPreviewableLink } from '../links/findPreviewableLink.ts';
import { CardPlaceholder } from './cards/CardPlaceholder.tsx';
import { ExternalLinkCard } from './cards/ExternalLinkCard.tsx';
import { ExternalLinkChip } from './chips/ExternalLinkChip.tsx';
import { previewMargin, usePreview } from './loading/usePreview.ts';

interface ExternalLinkPreviewProps {
  body: string;
  compact?: boolean | undefined;
  /** In a draft: the card leads nowhere, and comes as soon as the writer pauses. */
  composing?: boolean | undefined;
  /** The writer has removed the card. */
  suppressed?: boolean | undefined;
  /** The body already shows the address, so without a card there is nothing to add. */
  inlineChip?: boolean | undefined;
  onRemove?: ((target: ExternalLinkTarget) => void) | undefined;
}

const source = {
  read: externalLinkPreviewClient.cachedExternalLinkPreview,
  load: externalLinkPreviewClient.resolveExternalLinkPreview,
  unavailable: { status: 'UNAVAILABLE' } as ExternalLinkPreviewResult,
};
const writersPause = 250;

/** The card of the page that a text links to. It keeps its place while it loads. */
export function ExternalLinkPreview({ body, suppressed, ...options }: ExternalLinkPreviewProps) {
  const target = useMemo(() => findPreviewableLink(body), [body]);
  if (!target) return null;
  const hasCard = !target.suspicious && !suppressed && !safeModeService.getStartupState().active;
  if (hasCard) return <PagePreview target={target} {...options} />;
  return options.inlineChip || options.composing ? null : <ExternalLinkChip target={target} />;
}

interface PagePreviewProps extends Omit<ExternalLinkPreviewProps, 'body' | 'suppressed'> {
  target: ExternalLinkTarget;
}

function PagePreview({ target, compact, composing, inlineChip, onRemove }: PagePreviewProps) {
  const { t } = useTranslation('common');
  const place = useRef<HTMLDivElement>(null);
  const [hasPlace] = useState(externalLinkPreviewClient.isPromising);
  const isNear = useNearView(place, { margin: previewMargin, once: true });
  const { result } = usePreview(target.url, source, {
    isWanted: composing || isNear,
    delay: composing ? writersPause : 0,
  });
  if (result?.status === 'UNAVAILABLE') return inlineChip || composing ? null : <ExternalLinkChip target={target} />;
  const isSmall = compact || composing;
  // Where there are no previews, as on a developer's machine, every link would open a place and close it again.
  if (!result && !hasPlace) return <div ref={place} />;
  return (
    <div ref={place} className="chat-preview" data-kind="page">
      {result ? (
        <ExternalLinkCard target={target} result={result} compact={isSmall} composing={composing} />
      ) : (
        <CardPlaceholder kind="page" compact={isSmall} label={t('preview.externalLoading')} />
      )}
      {onRemove && (
        <IconButton icon="close" label={t('preview.externalRemove')} size="s" onClick={() => onRemove(target)} />
      )}
    </div>
  );
}
