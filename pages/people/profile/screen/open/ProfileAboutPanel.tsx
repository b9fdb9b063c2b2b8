import { describeRegistrationCountry } from '#account/registration/registrationCountry.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { nameLiveLanguage } from '#live/texts/broadcastLabels.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { profileScreenService } from '../../profileScreenService.ts';

const mostTags = 8;

/** What else somebody says of themselves: their own words stand at the head of the page. */
export function ProfileAboutPanel({ profile }: { profile: MemberProfile }) {
  const { t, locale } = useTranslation('profile');
  const { id, bio, joinedAt, preferredLanguage, tags, timezone } = profile;
  const country = useLoaded(id, () => profileScreenService.readRegistrationCountry(id));
  const registered = country.state === 'there' ? describeRegistrationCountry(country.data, locale) : null;
  const time = timezone && writeTimeIn(timezone);
  const joined = Date.parse(joinedAt);
  const date = new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'long' });
  // Some wrote a code, and others what they speak.
  const language = nameLiveLanguage(preferredLanguage, locale) ?? preferredLanguage;
  const topics = tags.slice(0, mostTags);
  return (
    <section className="people-page-facts">
      {!bio?.trim() && <p>{t('about.noBio')}</p>}
      <KeyValue
        rows={[
          { label: t('about.language'), value: language || t('about.notShared') },
          { label: t('about.joined'), value: joined ? date.format(joined) : t('about.notShared') },
          ...(time ? [{ label: t('about.localTime'), value: time }] : []),
          ...(registered ? [{ label: registered.label, value: registered.country }] : []),
          ...(topics.length
            ? [{ label: t('about.topics'), value: topics.map(topic => <Tag key={topic}>{topic}</Tag>) }]
            : []),
        ]}
      />
    </section>
  );
}

/** What time it is for them now. Some wrote a zone that nobody knows. */
function writeTimeIn(timeZone: string): string | undefined {
  try {
    const form = { timeStyle: 'short', timeZone } as const;
    return new Intl.DateTimeFormat(dateTimeService.getTag(), form).format(new Date());
  } catch {
    return undefined;
  }
}
