import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FoundingBadge } from '#people/badges/FoundingBadge.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { highlightMatch } from '#ui/lists/highlightMatch.tsx';
import { CommunityCover, CommunityMark } from '../../branding/CommunityArt.tsx';
import { useMemberCount } from '../../copy/useMemberCount.ts';
import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import './DiscoveryFeatureCard.css';

/** How far somebody has come on their way into a community. */
export type Standing = 'outside' | 'joining' | 'requested' | 'banned' | 'member';

interface DiscoveryCardProps {
  community: DiscoveryCommunity;
  standing: Standing;
  isFeatured?: boolean;
  /** What was searched for. */
  query?: string;
  onEnter(): void;
  /** Shows what is inside. */
  onLook(): void;
  onReport: (() => void) | undefined;
}

export function DiscoveryFeatureCard(props: DiscoveryCardProps) {
  const { community, standing, isFeatured = false, query = '', onEnter, onLook, onReport } = props;
  const { name, description, category, memberCount, joinPolicy } = community;
  const { t } = useTranslation('community');
  const countMembers = useMemberCount();
  const joining = t(joinPolicy === 'request' ? 'discovery.requestAccess' : 'discovery.join');
  const labels = {
    outside: joining,
    joining,
    requested: t('discovery.requestPending'),
    banned: t('discovery.banReason'),
    member: t('discovery.enter'),
  };
  const action = labels[standing];
  return (
    <article className="communities-discovery-card" data-featured={isFeatured}>
      <CommunityCover community={community} height={isFeatured ? 'tall' : 'low'} />
      <span className="communities-discovery-category">{t(`discovery.category.${category}`)}</span>
      {onReport && (
        <MenuButton
          icon="more"
          size="s"
          label={t('discovery.more', { name })}
          items={[{ icon: 'flag', label: t('discovery.report', { name }), onSelect: onReport }]}
        />
      )}
      <CommunityMark community={community} size={isFeatured ? 56 : 44} />
      <h3>
        <button type="button" onClick={onLook}>
          {highlightMatch(name, query)}
        </button>
        <FoundingBadge kind="FOUNDING_COMMUNITY" subjectId={community.id} small />
      </h3>
      <p>{description ? highlightMatch(description, query) : t('discovery.noDescription')}</p>
      <footer>
        <small>
          <Icon name="users" size={15} />
          {countMembers(memberCount)}
        </small>
        <Button
          kind={standing === 'member' ? 'default' : 'soft'}
          data-discovery-action
          aria-label={`${action}: ${name}`}
          busy={standing === 'joining'}
          disabled={standing === 'requested'}
          onClick={onEnter}
        >
          {action}
        </Button>
      </footer>
    </article>
  );
}
