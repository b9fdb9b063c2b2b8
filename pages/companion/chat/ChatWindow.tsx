import { useStoreValue } from '#core/state/useStoreValue.ts';
import { LoneConversation } from '#direct/screen/LoneConversation.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CompanionFrame } from '../frame/CompanionFrame.tsx';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { WhenLent } from '../frame/WhenLent.tsx';
import { chatFeature, lentConversation } from './chatFeature.ts';

/** One conversation in a window of its own. */
export const ChatWindow = ({ features, ...rest }: WindowProps) => (
  <PersonsWindow {...rest} features={[...features, chatFeature]}>
    <Chat />
  </PersonsWindow>
);

function Chat() {
  const standing = useStoreValue(useShell().use(lentConversation));
  const name = standing.status === 'there' ? standing.state.conversation.participantName : 'Corvela';
  return (
    <CompanionFrame title={name}>
      <WhenLent standing={standing}>{({ conversation }) => <LoneConversation conversation={conversation} />}</WhenLent>
    </CompanionFrame>
  );
}
