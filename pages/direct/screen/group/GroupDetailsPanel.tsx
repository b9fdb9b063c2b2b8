import { AttachmentGalleryCard } from '#chat/media/AttachmentGalleryCard.tsx';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { directFiles } from '../../files/directFiles.ts';
import { openPicture } from '../../files/openPicture.ts';
import { changePhoto, mostPeople } from '../../groups/changeGroup.ts';
import { GroupAvatarStack } from '../../groups/GroupAvatarStack.tsx';
import { listFiles } from '../../messages/readGroupMessages.ts';
import type { GroupThread } from '../../records/groupConversation.ts';
import { DetailsPane } from '../details/DetailsPane.tsx';
import { GroupMemberRow } from './GroupMemberRow.tsx';
import { GroupPhotoButtons } from './GroupPhotoButtons.tsx';
import { groupMenu } from './groupMenu.ts';
import '../details/DirectDetailsPanel.css';

const loadDialog = async () => (await import('./AddMembersDialog.tsx')).AddMembersDialog;

interface GroupDetailsPanelProps {
  group: GroupThread;
  onClose(): void;
}

const shownPictures = 4;

/** Who is in a group, what they have shown each other, and what its admins can do. */
export function GroupDetailsPanel({ group, onClose }: GroupDetailsPanelProps) {
  const { t } = useTranslation('messaging');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { dialogs, use } = shell;
  const { id, name, photoPath, members, admin: isAdmin } = group;
  const online = members.filter(({ status }) => status === 'online').length;
  const blocked = useStoreValue(use(blockedUserIds));
  const media = group.messages
    .filter(({ author_id }) => !blocked.includes(author_id))
    .flatMap(listFiles)
    .filter(({ type }) => type === 'image' || type === 'video')
    .reverse();
  return (
    <DetailsPane label={t('group.members')} onClose={onClose}>
      <header>
        <MenuButton icon="more" label={t('header.toolsAria')} items={groupMenu(shell, group)} />
        <IconButton icon="close" label={tCommon('action.close')} onClick={onClose} />
      </header>
      <ScrollArea>
        <div className="direct-person">
          <GroupAvatarStack name={name} photoPath={photoPath} people={members} size={88} />
          <strong>{name}</strong>
          {online > 0 && <small>{t('group.online', { online })}</small>}
          {isAdmin && (
            <span>
              <GroupPhotoButtons
                kind="quiet"
                hasPhoto={Boolean(photoPath)}
                onChange={photo => changePhoto(shell, id, photo)}
              />
            </span>
          )}
        </div>
        <section>
          <ListHeading title={t('group.members')} count={members.length} />
          {members.map(member => (
            <GroupMemberRow key={member.id} group={group} member={member} />
          ))}
          {isAdmin && (
            <Button
              kind="quiet"
              icon="plus"
              disabled={members.length >= mostPeople}
              onClick={() => dialogs.open(loadDialog, { group })}
            >
              {t('group.add')}
            </Button>
          )}
        </section>
        <section>
          <ListHeading title={t('details.sharedMedia')} count={media.length || undefined} />
          {media.length ? (
            <FileAddresses value={use(directFiles)}>
              <AttachmentGalleryCard
                nameTile={name => t('attachment.preview', { name })}
                attachments={media.slice(0, shownPictures)}
                onOpenImage={openPicture(shell, media.slice(shownPictures))}
              />
            </FileAddresses>
          ) : (
            <p>{t('details.noMedia')}</p>
          )}
        </section>
      </ScrollArea>
    </DetailsPane>
  );
}
