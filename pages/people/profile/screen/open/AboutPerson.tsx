import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { nameLiveLanguage } from '#live/texts/broadcastLabels.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';

const mostTags = 8;

/** What else somebody says of themselves: their own words stand at the head of the page. */
export function AboutPerson({ profile: { joinedAt, preferredLanguage, tags } }: { profile: MemberProfile }) {
  const { t, locale } = useTranslation('profile');
  const joined = Date.parse(joinedAt);
  const date = new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'long' });
  // Some wrote a code, and others what they speak.
  const language = nameLiveLanguage(preferredLanguage, locale) ?? preferredLanguage;
  const topics = tags.slice(0, mostTags);
  return (
    <section className="people-page-facts">
      <KeyValue
        rows={[
          { label: t('about.language'), value: language || t('about.notShared') },
          { label: t('about.joined'), value: joined ? date.format(joined) : t('about.notShared') },
          ...(topics.length
            ? [{ label: t('about.topics'), value: topics.map(topic => <Tag key={topic}>{topic}</Tag>) }]
            : []),
        ]}
      />
    </section>
  );
}
