import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PalettePerson } from '#shell/surfaces/paletteSources.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FriendButton } from '../../search/FriendButton.tsx';
import { usePersonActions } from '../../search/usePersonActions.ts';
import './PalettePersonActions.css';

/** Below the results of the command palette: the next step towards the person who is chosen there. */
export function PalettePersonActions({ person }: { person: PalettePerson }) {
  const { t } = useTranslation('common');
  const { userId: ownId } = useShell();
  const { onAddFriend, onMessagePerson } = usePersonActions();
  const { userId, displayName } = person;
  if (userId === ownId) return null;
  return (
    <div className="people-palette-actions">
      <strong>{displayName}</strong>
      <FriendButton
        kind="soft"
        person={{ userId, friendRequestAllowed: true, isFriend: false }}
        onAddFriend={onAddFriend}
      />
      {onMessagePerson && (
        <Button size="s" icon="send" onClick={() => onMessagePerson(userId)}>
          {t('profile.message')}
        </Button>
      )}
    </div>
  );
}
