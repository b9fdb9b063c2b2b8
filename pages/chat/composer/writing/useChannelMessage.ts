import { useEffect, useRef, useState } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import { findPreviewableLink } from '../../links/externalLinks.ts';
import { slashCommandRegistry } from '../../text/slashCommandRegistry.ts';
import { channelFiles } from '../channelFiles.ts';
import type { MessageComposerProps } from '../messageComposerProps.ts';
import type { FeedAudience } from '../parts/AudienceSelect.tsx';
import { uploadToChannel } from '../uploading/uploadToChannel.ts';
import { useDraftText } from '../useDraftText.ts';
import { useTypingSignal } from '../useTypingSignal.ts';
import { useChannelFiles } from './useChannelFiles.ts';

/** What somebody is putting together for a channel, until it is sent. */
export function useChannelMessage(props: MessageComposerProps) {
  const { currentUserId, communityId, channel, replyToMessage, allowInlineLinks } = props;
  const { t } = useTranslation('messaging');
  const { use } = useShell();
  const place =
    communityId === undefined ? { directConversationId: channel.id } : { communityId, channelId: channel.id };
  const draft = useDraftText(props.draftPlace ?? place, props.initialBody);
  const { text } = draft;
  const ownPlace = { userId: currentUserId, communityId: communityId ?? '', channelId: channel.id };
  const { files, deliver, ...staging } = useChannelFiles(
    props.files ?? {
      upload: uploadToChannel(ownPlace, use(channelFiles)),
      removeStored: stored => use(channelFiles).remove(ownPlace, stored),
    },
  );
  const typing = useTypingSignal({ onStart: props.onTypingStart, onStop: props.onTypingStop });
  const [isSending, setSending] = useState(false);
  const [audience, setAudience] = useState<FeedAudience>('community');
  const [removedPreview, setRemovedPreview] = useState<string>();
  /** What was to be sent when the connection was lost. Whoever has changed it since sends it themselves. */
  const [heldUp, setHeldUp] = useState<string>();

  const answered = useRef<string>(undefined);
  useEffect(() => {
    answered.current = replyToMessage?.id;
    return () => {
      answered.current = undefined;
    };
  }, [replyToMessage]);

  const body = slashCommandRegistry.transformBeforeSend(text.trim());
  const isEmpty = !body && !files.length;
  const content = [text, ...files.map(({ id }) => id)].join();
  const offersAudience = props.canPublishToFeed && !replyToMessage;
  const hidesPreviewOf = (text: string): boolean =>
    removedPreview !== undefined &&
    removedPreview === findPreviewableLink(text, { allowInline: allowInlineLinks })?.url;

  async function send(): Promise<void> {
    if (isEmpty || isSending) return;
    if (files.some(({ status, isHeldUp }) => status === 'canceled' || (status === 'failed' && !isHeldUp))) {
      pushToast(t('composer.fixUpload'), 'error');
      return;
    }
    const handOver = (attachments: readonly WorkspaceAttachment[]) =>
      props.onSendMessage({
        body: body || describeFiles(attachments),
        attachments,
        replyToMessageId: replyToMessage?.id ?? null,
        hidesLinkPreview: hidesPreviewOf(body),
        ...(offersAudience && { feedAudience: audience }),
      });
    setHeldUp(content);
    try {
      // A text that is taken at once leaves the field in the same picture in which it appears in the channel.
      let isSent = files.length ? deliver(handOver) : handOver([]);
      if (typeof isSent !== 'boolean') {
        setSending(true);
        isSent = await isSent;
      }
      if (!isSent) return;
      if (draft.clear(text)) {
        typing.stop();
        setAudience('community');
        setRemovedPreview(undefined);
      }
      if (replyToMessage && answered.current === replyToMessage.id) props.onCancelReply();
    } catch (failure) {
      pushFailure(failure);
    } finally {
      setSending(false);
    }
  }

  useRetryWhenBack(() => {
    if (heldUp === content && files.some(({ status, isHeldUp }) => status === 'failed' && isHeldUp)) void send();
  });

  return {
    text,
    write(next: string): void {
      draft.write(next);
      typing.edit(next);
    },
    stopTyping: typing.stop,
    files,
    staging,
    audience: offersAudience ? audience : undefined,
    setAudience,
    hidesPreviewOf,
    removePreviewOf: setRemovedPreview,
    isSending,
    canSend: !isEmpty && !isSending && !files.some(({ status }) => status === 'uploading'),
    send,
  };
}

/** The text of a message that is all pictures. Others read it in the lists of conversations, whatever their language. */
const describeFiles = (files: readonly WorkspaceAttachment[]) =>
  files.every(({ type }) => type === 'audio')
    ? 'Voice message'
    : `Shared ${files.length} media attachment${files.length === 1 ? '' : 's'}.`;
