import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FoundingBadge } from '#people/badges/FoundingBadge.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { CommunityCover, CommunityMark } from '../branding/CommunityArt.tsx';
import { useMemberCount } from '../copy/useMemberCount.ts';
import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityEntrance } from './communityMembershipService.ts';
import './CommunityInfoCard.css';

const kindIcons = {
  text: 'chat',
  radio: 'broadcast',
  podcast: 'microphone',
} as const satisfies Record<CommunityKind, IconName>;

interface CommunityInfoCardProps {
  entrance: Omit<CommunityEntrance, 'rulesVersion' | 'isByRequest'> & {
    /** Whoever holds an invitation learns this with it. */
    readonly isFounding?: boolean;
  };
  /** Who gets in, where that is fewer than its visibility says. */
  access?: string | undefined;
  /** What else is worth knowing. */
  fact?: { icon: IconName; text: string } | undefined;
}

/** Shows a community to somebody who thinks about joining. */
export function CommunityInfoCard({ entrance, access, fact }: CommunityInfoCardProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const countMembers = useMemberCount();
  const { kind, visibility, memberCount, description } = entrance;
  return (
    <section className="communities-entrance">
      <CommunityCover community={entrance} height="low" />
      <div>
        <CommunityMark community={entrance} size={60} />
        <p className="communities-entrance-facts">
          <span>
            <Icon name={kindIcons[kind]} size="sm" /> {tCommon(`onboarding.kind.${kind}.label`)}
          </span>
          {memberCount !== undefined && (
            <span>
              <Icon name="users" size="sm" /> {countMembers(memberCount)}
            </span>
          )}
          <span>
            <Icon name={visibility === 'public' ? 'globe' : 'lock'} size="sm" />{' '}
            {access ?? t(`privateInvite.visibility.${visibility}`)}
          </span>
          {fact && (
            <span>
              <Icon name={fact.icon} size="sm" /> {fact.text}
            </span>
          )}
          <FoundingBadge kind="FOUNDING_COMMUNITY" subjectId={entrance.id} awarded={entrance.isFounding} />
        </p>
      </div>
      <p>{description || t('privateInvite.noDescription')}</p>
    </section>
  );
}
