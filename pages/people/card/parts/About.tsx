import type { ReactNode } from 'react';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { ProfileDetails } from '../useProfileDetails.ts';

interface AboutProps {
  details: ProfileDetails;
  isBlocked: boolean;
  /** Keeps room for what is still to come. */
  isLate: boolean;
}

/** What somebody says of themselves, or why it can't be read. */
export function About({ details: { profile, failure }, isBlocked, isLate }: AboutProps) {
  const { t, locale } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const describeFailure = useCoreSocialError();
  const show = (content: ReactNode) => (
    <div className="people-about" data-late={isLate}>
      {content}
    </div>
  );
  if (isBlocked) return show(<Notice icon="eyeOff" text={t('card.blocked')} />);
  if (failure) return show(<Notice icon="alert" text={describeFailure(failure)} />);
  if (profile?.privacyRestricted) return show(<Notice icon="lock" text={tCommon('socialError.profileVisibility')} />);
  if (!profile) return show(<Skeleton shape="line" rows={1} />);
  const since = profile.joinedAt && new Date(profile.joinedAt);
  const format = new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'long' });
  return show(
    <>
      {profile.bio && <p>{profile.bio}</p>}
      {since && <small>{t('card.memberSince', { date: format.format(since) })}</small>}
    </>,
  );
}

const Notice = ({ icon, text }: { icon: IconName; text: string }) => (
  <p className="people-notice">
    <Icon name={icon} size={18} />
    {text}
  </p>
);
