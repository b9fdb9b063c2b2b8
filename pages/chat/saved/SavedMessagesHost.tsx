import { useMemo } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { messageStore } from '../history/messageStore.ts';
import { SavedMessagesView } from './SavedMessagesView.tsx';
import { savedMessageService } from './savedMessageService.ts';
import { useSavedMessages } from './useSavedMessages.ts';
import type { SavedMessageActions } from './view/SavedMessageCard.tsx';

/** The screen of saved messages. */
export function SavedMessagesHost() {
  const shell = useShell();
  const { use, overlays } = shell;
  const saved = useStoreValue(use(savedMessageService).cache);
  const loaded = useSavedMessages();
  const communities = useShellValue(
    shell => shell.use(communityStore),
    all => all,
  );

  const actions = useMemo<SavedMessageActions>(
    () => ({
      onOpen: ({ communityId, channelId, messageId }) =>
        void openDeepLink(shell, { type: 'community', communityId, channelId, messageId }),
      async onUnsave({ messageId }) {
        const answer = await use(savedMessageService).unsaveMessage(messageId);
        if (answer.ok) pushToast(systemText('system.messageUnsaved'), 'success');
        else pushFailure(answer.error);
      },
      onOpenImage: overlays.openPreview,
      findAttachments: ({ channelId, messageId }) => {
        const { messages } = use(messageStore).of(channelId).getSnapshot();
        return messages.find(({ id }) => id === messageId)?.attachments ?? [];
      },
    }),
    [shell, use, overlays],
  );
  if (saved) return <SavedMessagesView items={saved} communities={communities} actions={actions} />;
  return (
    <Page>
      <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={6} />}>
        {() => null}
      </WhenLoaded>
    </Page>
  );
}
