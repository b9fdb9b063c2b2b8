import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import type { BusinessRecord } from '../../contract/businessRecord.ts';
import { FollowButton } from '../../following/FollowButton.tsx';
import { FollowTrouble } from '../../following/FollowTrouble.tsx';
import { useBusinessFollow } from '../../following/useBusinessFollow.ts';
import './BusinessHead.css';

const loadShareDialog = async () => (await import('./ProfileShareDialog.tsx')).ProfileShareDialog;

interface BusinessHeadProps {
  business: BusinessRecord;
  /** How many there are, or how many in the chosen category. */
  products: number;
  isFiltered: boolean;
}

/** Who a business is, and what one can do with it. */
export function BusinessHead({ business, products, isFiltered }: BusinessHeadProps) {
  const { t, locale } = useTranslation('business');
  const { t: tProfile } = useTranslation('profile');
  const { dialogs } = useShell();
  const { organizationId: id, displayName: name, slug, industry, bio, websiteUrl } = business;
  const { following, followers, change } = useBusinessFollow(id);
  return (
    <>
      <PlaceCover seed={id} height="page" />
      <header className="business-page-head">
        <PlaceMark community={{ id, name }} size={112} />
        <div className="business-page-names">
          <h1>
            <span>{name}</span>
            {business.verifiedBusiness && <VerifiedBadge kind="community" label={t('verified.title')} size="lg" />}
          </h1>
          <p>
            <Tag>{t('page.badge')}</Tag> {[`@${slug}`, industry].filter(Boolean).join(' · ')}
          </p>
        </div>
        {/* biome-ignore lint/a11y/useSemanticElements: these are buttons, not fields */}
        <div className="business-page-actions" role="group" aria-label={t('page.actions')}>
          <FollowButton following={following} change={change} />
          {websiteUrl && (
            <Button icon="externalLink" onClick={() => openOutside(websiteUrl)}>
              {t('about.website')}
            </Button>
          )}
          <IconButton
            icon="share"
            label={tProfile('share.title')}
            onClick={() => dialogs.open(loadShareDialog, { business })}
          />
        </div>
      </header>
      <FollowTrouble following={following} />
      <div className="business-page-about">
        {bio && <p className="business-page-bio">{bio}</p>}
        <div className="business-page-counts">
          {followers !== undefined && (
            <p>
              <b>{writeNumber(followers, locale)}</b> {tProfile('count.followers', { count: followers })}
            </p>
          )}
          <p>
            <b>{writeNumber(products, locale)}</b>{' '}
            {t(isFiltered ? 'count.matching' : 'count.products', { count: products })}
          </p>
        </div>
      </div>
    </>
  );
}
