import { Page } from '#ui/layout/Sheet.tsx';
import type { DirectConversation } from '../records/directConversation.ts';
import { Conversation } from './conversation/Conversation.tsx';
import './DirectMessagesView.css';

/** A conversation without the others beside it, for a window of its own. */
export const LoneConversation = ({ conversation }: { conversation: DirectConversation }) => (
  <Page label={conversation.participantName} className="direct-page" data-file-drop>
    <Conversation conversation={conversation} />
  </Page>
);
