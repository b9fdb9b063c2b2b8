import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { newMeetingRoomDialog } from '../../menus/menuServices.ts';
import { getCommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { createChannel } from '../channelActions.ts';
import type { CreateChannelPlace } from '../channelDialogs.ts';
import { CreateChannelModal } from './CreateChannelModal.tsx';

export function CreateChannelHost({ community, categoryId, type, onClose }: DialogProps & CreateChannelPlace) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const meetingRoom = shell.use(newMeetingRoomDialog);
  const mayMeet = hasCommunityPermission(getCommunityAccess(shell.userId, community), 'createMeeting');
  return (
    <CreateChannelModal
      community={community}
      defaultCategoryId={categoryId}
      defaultType={type}
      onClose={onClose}
      onSubmit={channel => createChannel(shell, community.id, channel)}
    >
      {meetingRoom && mayMeet && (
        <Button
          kind="quiet"
          icon="video"
          onClick={() => {
            onClose();
            void shell.dialogs.open(meetingRoom, { community });
          }}
        >
          {t('rooms.createTitle')}
        </Button>
      )}
    </CreateChannelModal>
  );
}
