import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';

interface EngagementFacesProps {
  people: readonly { readonly userId: string; readonly displayName: string }[];
  /** How many there are in all. */
  total: number;
}

const mostFaces = 3;

/** Who did it, and how many did. Nothing as long as nobody has. */
export function EngagementFaces({ people, total }: EngagementFacesProps) {
  const locale = useLocale();
  if (total <= 0) return null;
  return (
    <>
      <span aria-hidden="true">
        <AvatarStack members={people.slice(0, Math.min(mostFaces, total))} size={20} />
      </span>
      {new Intl.NumberFormat(getUiLanguageTag(locale), { notation: 'compact' }).format(total)}
    </>
  );
}
