import { useEffect, useRef } from 'react';
import { sendMessage } from '#shell/actions/sendMessage.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { ChannelMessageList } from '../list/ChannelMessageList.tsx';
import { PlainComposer } from './PlainComposer.tsx';

/** The channel that is open. */
export function ChannelChatHost() {
  const shell = useShell();
  const { workspace, attention } = shell;
  const { community, channel } = useShellValue(
    shell => shell.workspace.selection,
    selection => selection,
  );
  const communityId = community.id;
  const channelId = channel.id;
  const history = useShellValue(
    shell => shell.workspace.messages.of(channelId),
    history => history,
  );
  useEffect(() => workspace.openCommunity(communityId), [workspace, communityId]);
  useEffect(() => {
    const close = workspace.openChannel({ communityId, channelId });
    return () => {
      attention.hide(channelId);
      close();
    };
  }, [workspace, attention, communityId, channelId]);
  const isLoading = useRef(false);
  async function loadOlder() {
    if (isLoading.current) return;
    isLoading.current = true;
    await workspace.loadOlder({ communityId, channelId });
    isLoading.current = false;
  }
  return (
    <Page className="chat-main" label={channel.name}>
      <PageHeader icon="hash" title={channel.name} subtitle={channel.topic} />
      {history.status === 'ready' || history.messages.length ? (
        <ChannelMessageList
          key={channelId}
          community={community}
          messages={history.messages}
          onNearBottomChange={isNear => attention.show(channelId, isNear && !history.hasNewer)}
          onReachStart={() => void loadOlder()}
        />
      ) : (
        <div className="chat-list-empty" />
      )}
      <PlainComposer
        key={`${channelId} composer`}
        channelName={channel.name}
        onSend={body => sendMessage(shell, { communityId, channelId }, { body })}
      />
    </Page>
  );
}
