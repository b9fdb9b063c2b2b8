import { useMemo, useRef } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNearView } from '#ui/lists/useNearView.ts';
import type { LinkPreviewResult } from '../links/linkPreview.ts';
import { linkPreviewClient } from '../links/linkPreviewClient.ts';
import { findInlineLinkTarget, findLinkOnlyTarget, type LinkOnlyTarget } from '../links/productLinks.ts';
import { CardPlaceholder } from './cards/CardPlaceholder.tsx';
import { CommunityPreviewCard } from './cards/CommunityPreviewCard.tsx';
import { EventPreviewCard } from './cards/EventPreviewCard.tsx';
import { InvitationPreviewCard } from './cards/InvitationPreviewCard.tsx';
import { PostPreviewCard } from './cards/PostPreviewCard.tsx';
import { ProfilePreviewFailure } from './cards/ProfilePreviewFailure.tsx';
import { ProfileShareCard } from './cards/ProfileShareCard.tsx';
import { previewMargin, usePreview } from './loading/usePreview.ts';

interface LinkOnlyPreviewProps {
  body: string;
  /** Also for a link among other words. */
  allowInline?: boolean | undefined;
}

const source = {
  read: linkPreviewClient.cachedLinkPreview,
  load: linkPreviewClient.loadLinkPreview,
  unavailable: { classification: 'UNAVAILABLE' } as LinkPreviewResult,
};

/** The card of the person, community, event, message or invitation that a text links to. It keeps its place while it loads. */
export function LinkOnlyPreview({ body, allowInline = false }: LinkOnlyPreviewProps) {
  const target = useMemo(
    () => findLinkOnlyTarget(body) ?? (allowInline ? findInlineLinkTarget(body) : null),
    [body, allowInline],
  );
  if (!target) return null;
  if (target.kind === 'post') return <PostPreviewCard target={target} />;
  if (target.kind === 'invitation') return <InvitationPreviewCard target={target} />;
  return <ProductPreview target={target} />;
}

function ProductPreview({ target }: { target: Exclude<LinkOnlyTarget, { kind: 'post' | 'invitation' }> }) {
  const { t } = useTranslation('common');
  const place = useRef<HTMLDivElement>(null);
  const isWanted = useNearView(place, { margin: previewMargin, once: true });
  const { result, retry } = usePreview(target.canonicalUrl, source, { isWanted });
  useRetryWhenBack(() => result?.classification === 'UNAVAILABLE' && retry());
  return (
    <div ref={place} className="chat-preview" data-kind={target.kind}>
      {draw()}
    </div>
  );

  function draw() {
    switch (result?.classification) {
      case undefined:
        return (
          <CardPlaceholder
            kind={target.kind}
            label={target.kind === 'profile' ? t('preview.profileLoading') : undefined}
          />
        );
      case 'PROFILE':
        return <ProfileShareCard preview={result} />;
      case 'COMMUNITY':
        return <CommunityPreviewCard preview={result} />;
      case 'EVENT':
        return <EventPreviewCard preview={result} />;
      case 'UNAVAILABLE':
      case 'UNKNOWN':
      case 'DELETED': {
        if (target.kind !== 'profile') return null;
        const isUnavailable = result.classification === 'UNAVAILABLE';
        return <ProfilePreviewFailure handle={target.handle} unavailable={isUnavailable} onRetry={retry} />;
      }
      default:
        return null;
    }
  }
}
