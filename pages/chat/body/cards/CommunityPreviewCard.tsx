import { useMemberCount } from '#communities/copy/useMemberCount.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import type { CommunityPreview } from '../../links/linkPreview.ts';
import { describeCommunityPeople } from './describeCommunityPeople.ts';
import { PlaceHeading } from './PlaceHeading.tsx';
import { useIsInside } from './useIsInside.ts';
import './card.css';

const verbs = {
  go: 'preview.go',
  join: 'preview.join',
  request: 'preview.request',
  invite: 'preview.request',
} as const;

/** Members go there. Others come to the community's address, where they can join or ask to. */
function open({ cta, communityId, canonicalUrl }: CommunityPreview) {
  if (cta === 'go' || !deepLinkService.handleDeepLink(canonicalUrl).ok) {
    deepLinkService.handleDeepLink(`zuvan://community/${communityId}`);
  }
}

export function CommunityPreviewCard({ preview }: { preview: CommunityPreview }) {
  const { t, locale } = useTranslation('common');
  const countMembers = useMemberCount();
  const { communityId: id, name, iconUrl, description, mutualCount, mutuals, onlineMembers } = preview;
  const { onlineCount, memberCount } = preview;
  const cta = useIsInside(id) ? 'go' : preview.cta;
  return (
    <article className="chat-card" data-kind="community">
      <PlaceMark community={{ id, name, avatarUrl: iconUrl }} size={48} />
      <div>
        <PlaceHeading name={name} preview={preview}>
          <Button
            kind="soft"
            size="s"
            onClick={event => {
              event.stopPropagation();
              open({ ...preview, cta });
            }}
          >
            {t(verbs[cta])}
          </Button>
        </PlaceHeading>
        {preview.visibility === 'public' && (
          <>
            {description && <p>{description}</p>}
            <small>
              <Presence status="online" /> {t('preview.online', { people: writeNumber(onlineCount ?? 0, locale) })} ·{' '}
              {countMembers(memberCount ?? 0)}
            </small>
            <div className="chat-card-people">
              <AvatarStack members={mutualCount ? mutuals : onlineMembers} max={3} size={18} />
              <small>{describeCommunityPeople(preview, t)}</small>
            </div>
          </>
        )}
      </div>
    </article>
  );
}
