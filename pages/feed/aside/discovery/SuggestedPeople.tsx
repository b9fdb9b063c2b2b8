import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PeopleToFollow } from '#people/friends/PeopleToFollow.tsx';
import { SideSection } from '../SideSection.tsx';

export function SuggestedPeople() {
  const { t } = useTranslation('feed');
  const nobody = <p>{t('homeRails.noSuggestions')}</p>;
  return (
    <PeopleToFollow otherwise={<SideSection title={t('homeRails.suggestedPeople')}>{nobody}</SideSection>}>
      {people => <SideSection title={t('homeRails.suggestedPeople')}>{people}</SideSection>}
    </PeopleToFollow>
  );
}
