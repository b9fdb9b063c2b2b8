import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeShortNumber } from '#i18n/languages/writeShortNumber.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';

interface EngagementPeopleSummaryProps {
  people: readonly { readonly userId: string; readonly displayName: string; readonly emoji?: string | undefined }[];
  /** How many there are in all. */
  total: number;
}

const mostFaces = 4;

/** Who did it, and how many did. Nothing as long as nobody has. */
export function EngagementPeopleSummary({ people, total }: EngagementPeopleSummaryProps) {
  const locale = useLocale();
  const blocked = useStoreValue(useShell().use(blockedUserIds));
  if (total <= 0) return null;
  const shown = people
    .filter(person => !blocked.includes(person.userId))
    .slice(0, Math.min(mostFaces, total))
    .map(({ emoji, ...person }) => ({ ...person, tooltip: [person.displayName, emoji].filter(Boolean).join(' ') }));
  return (
    <>
      <span aria-hidden="true">
        <AvatarStack members={shown} size={22} />
      </span>
      {writeShortNumber(total, locale)}
    </>
  );
}
