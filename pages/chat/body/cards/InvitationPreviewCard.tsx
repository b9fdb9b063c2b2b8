import { useMemo, useRef } from 'react';
import { useMemberCount } from '#communities/copy/useMemberCount.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { type InvitedPlace, readInvitation } from '../../links/readInvitation.ts';
import { previewMargin, usePreview } from '../loading/usePreview.ts';
import { CardPlaceholder } from './CardPlaceholder.tsx';
import { useIsInside } from './useIsInside.ts';
import './card.css';

interface InvitationPreviewCardProps {
  target: { readonly canonicalUrl: string; readonly code: string };
}

const keptFor = 300_000;

/** The community that a link lets people into. A link that no longer does has no card. */
export function InvitationPreviewCard({ target: { canonicalUrl, code } }: InvitationPreviewCardProps) {
  const read = useShell().use(readInvitation);
  const place = useRef<HTMLDivElement>(null);
  const isWanted = useNearView(place, { margin: previewMargin, once: true });
  const source = useMemo(() => {
    const keyOf = (url: string) => `link-preview:url:${url}`;
    return {
      read: (url: string) => requestDiscipline.readCached<InvitedPlace | null>(keyOf(url)),
      load: (url: string) =>
        requestDiscipline.share<InvitedPlace | null>(keyOf(url), keptFor, () => read(code), { cacheIf: Boolean }),
      unavailable: null,
    };
  }, [read, code]);
  const { result, retry } = usePreview<InvitedPlace | null>(canonicalUrl, source, { isWanted });
  // Without a connection no link seems to let anybody in.
  useRetryWhenBack(() => result === null && retry());
  return (
    <div ref={place} className="chat-preview" data-kind="invitation">
      {result === undefined && <CardPlaceholder kind="invitation" />}
      {result && <Invitation invited={result} link={canonicalUrl} />}
    </div>
  );
}

function Invitation({ invited, link }: { invited: InvitedPlace; link: string }) {
  const { t } = useTranslation('common');
  const countMembers = useMemberCount();
  const { communityId, name, iconUrl, memberCount } = invited;
  const isInside = useIsInside(communityId);
  return (
    <article className="chat-card" data-kind="invitation">
      <PlaceMark community={{ id: communityId ?? name, name, avatarUrl: iconUrl }} size={48} />
      <div>
        <strong>{name}</strong>
        <small>{countMembers(memberCount)}</small>
      </div>
      <Button
        kind={isInside ? 'soft' : 'primary'}
        size="s"
        onClick={event => {
          event.stopPropagation();
          deepLinkService.handleDeepLink(isInside ? `zuvan://community/${communityId}` : link);
        }}
      >
        {t(isInside ? 'preview.go' : 'preview.join')}
      </Button>
    </article>
  );
}
