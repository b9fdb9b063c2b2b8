import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { openProfile } from '../../../opening/openProfile.ts';
import { followedUsers } from '../../../relations/followedUsers.ts';
import { friendService } from '../../../relations/friendService.ts';
import { setFollowed } from '../../../relations/listRelationActions.ts';
import { PersonRow } from '../../../search/PersonRow.tsx';

const mostShown = 3;

/** Others whom the viewer may want to meet as well. */
export function SuggestedPeople({ userId }: { userId: string }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const followed = useShellValue(
    ({ use }) => use(followedUsers),
    ids => ids,
  );
  const suggestions = useShellValue(
    ({ use }) => use(friendService),
    state => state.suggestions,
  );
  const people = suggestions.filter(one => one.userId !== userId && !followed.includes(one.userId)).slice(0, mostShown);
  if (!people.length) return null;
  return (
    <section>
      <h2>{t('page.suggestions')}</h2>
      <ul className="people-rows">
        {people.map(person => (
          <PersonRow
            key={person.userId}
            person={person}
            detail={`@${person.username}`}
            onOpen={() => void openProfile(shell, person.userId, person)}
          >
            <Button size="s" onClick={() => setFollowed(shell, person.userId, true)}>
              {tCommon('profile.follow')}
            </Button>
          </PersonRow>
        ))}
      </ul>
    </section>
  );
}
