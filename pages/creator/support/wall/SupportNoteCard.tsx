/*
 * Renders one note as a list item: its words, its author, its age and a menu of actions. It
 * changes nothing itself; the wall decides whether the note is the person's own and passes in what
 * the menu calls. Pressing the author opens their profile.
 */
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { supportHubText } from '../supportHubText.ts';
import type { SupportNote } from '../supportNotesService.ts';

/**
 * The menu uses `onEdit` and `onDelete` only for the person's own note, and `onReport` only for
 * those of others, so nobody is offered to report themselves.
 */
interface SupportNoteCardProps {
  note: SupportNote;
  isOwn: boolean;
  onEdit(): void;
  onDelete(): void;
  onReport(): void;
}

/** One note of the wall, with whom it is from. */
export function SupportNoteCard({ note, isOwn, onEdit, onDelete, onReport }: SupportNoteCardProps) {
  const { t } = supportHubText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { body, createdAt, author } = note;
  const { userId } = author;
  // The names that came with the note may be empty. They are passed along with the id, by which
  // the profile's name can be found instead.
  const { displayName: name, username } = useNames(userId, author);
  // An empty name also has to give way to the general word for a player, hence `||`.
  const displayName = name || t('player');
  // React would write `false` out as the text "false" in a data attribute, and a selector for
  // `[data-own]` would still match. Undefined leaves the attribute out. The picture's alternative
  // text is empty because the name stands beside it.
  return (
    <li className="creator-note ui-voiced" data-own={isOwn || undefined}>
      <p>{body}</p>
      <footer>
        <button type="button" onClick={() => void openProfile(shell, userId, { displayName, username })}>
          <MemberAvatar userId={userId} displayName={displayName} size={28} imageAlt="" />
          <strong>{displayName}</strong>
          {username && <small>@{username}</small>}
        </button>
        {note.isOfProject && <Tag tone="accent">ZERRIK</Tag>}
        <small>{dateTimeService.formatRelativeTime(createdAt)}</small>
        <Quiet>
          <MenuButton
            icon="more"
            size="s"
            label={t('actions')}
            items={
              isOwn
                ? [
                    { icon: 'edit', label: tCommon('action.edit'), onSelect: onEdit },
                    { icon: 'trash', label: t('delete'), tone: 'danger', onSelect: onDelete },
                  ]
                : [{ icon: 'flag', label: t('report'), onSelect: onReport }]
            }
          />
        </Quiet>
      </footer>
    </li>
  );
}
