import { memo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { openProfile } from '../../opening/openProfile.ts';
import { relationTo } from '../../relations/relation.ts';
import { FriendButton } from '../../search/FriendButton.tsx';
import { normalizeIdentityQuery } from '../../search/peopleSearchService.ts';
import { usePeopleSearch } from '../../search/usePeopleSearch.ts';
import { usePersonActions } from '../../search/usePersonActions.ts';
import { FriendsSection } from './FriendsSection.tsx';
import { PersonTile } from './PersonTile.tsx';
import { PersonToWrite } from './PersonToWrite.tsx';

interface PeopleSearchPanelProps {
  query: string;
  /** Whether friends stand above: then it needn't be said that nobody else was found. */
  hasFriends: boolean;
  isToWrite: boolean;
}

/** Others who fit what the person is looking for. */
export const PeopleSearchPanel = memo(({ query, hasFriends, isToWrite }: PeopleSearchPanelProps) => {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const found = usePeopleSearch(query);
  const { onAddFriend, onMessagePerson } = usePersonActions();
  const searching = (
    <p role="status" className="people-hint">
      {t('search.search')}
    </p>
  );
  if (!normalizeIdentityQuery(query)) return <p className="people-hint">{t('search.minimum')}</p>;
  return (
    <WhenLoaded loaded={found} topic="peopleSearch" skeleton={searching}>
      {people => {
        const others = people.filter(({ userId }) => relationTo(shell, userId).friendship !== 'friends');
        if (!others.length) return hasFriends ? null : <p className="people-hint">{t('search.missing')}</p>;
        return (
          <FriendsSection title={t('friends.others')} count={others.length}>
            {others.map(person =>
              isToWrite && onMessagePerson ? (
                <PersonToWrite key={person.userId} person={person} onWrite={onMessagePerson} />
              ) : (
                <PersonTile
                  key={person.userId}
                  person={person}
                  tools={
                    onMessagePerson && (
                      <IconButton
                        icon="send"
                        size="s"
                        label={tCommon('profile.message')}
                        onClick={() => onMessagePerson(person.userId)}
                      />
                    )
                  }
                  onOpen={() => void openProfile(shell, person.userId, person)}
                >
                  <FriendButton person={person} onAddFriend={onAddFriend} />
                  {!person.friendRequestAllowed && relationTo(shell, person.userId).friendship === 'none' && (
                    <p>{t('search.privacy')}</p>
                  )}
                </PersonTile>
              ),
            )}
          </FriendsSection>
        );
      }}
    </WhenLoaded>
  );
});
