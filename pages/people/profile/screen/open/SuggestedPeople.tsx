import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PeopleToFollow } from '../../../friends/PeopleToFollow.tsx';

/** Others whom the viewer may want to meet as well. */
export function SuggestedPeople({ userId }: { userId: string }) {
  const { t } = useTranslation('profile');
  return (
    <PeopleToFollow except={userId}>
      {people => (
        <section>
          <h2>{t('page.suggestions')}</h2>
          {people}
        </section>
      )}
    </PeopleToFollow>
  );
}
