import type { CommunityList } from '#communities/joined/communityList.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { OpenedChannels } from './channelMessages.ts';
import type { WorkspaceMessage } from './workspaceMessage.ts';

/** One message that somebody may read in its place without being in its community, for as long as the proof holds. */
export interface OriginalFrame {
  /** Stands in the community's `originalSourceReadKey`. */
  readonly key: string;
  readonly message: WorkspaceMessage;
  isCurrent(): boolean;
  /** The community with the message's channel alone; null once the frame has ended. */
  getWorkspace(): WorkspaceCommunity | null;
  refresh(): Promise<WorkspaceCommunity | null>;
  retire(): void;
}

/** Communities that are on screen only for one message. They leave with the right to read it. */
export function createOriginals({ communities, messages }: { communities: CommunityList; messages: OpenedChannels }) {
  const frames = new Map<string, OriginalFrame>();

  function discard(communityId: string): void {
    frames.get(communityId)?.retire();
    frames.delete(communityId);
    if (!communities.find(communityId)?.originalSourceReadKey) return;
    communities.removeCommunity(communityId);
  }

  return {
    /** Answers whether the message can be shown now. A community that the person is in needs no frame. */
    show(frame: OriginalFrame): boolean {
      const workspace = frame.isCurrent() ? frame.getWorkspace() : null;
      if (!workspace) return false;
      const known = communities.find(workspace.id);
      if (known && !known.originalSourceReadKey) {
        frame.retire();
        return true;
      }
      discard(workspace.id);
      frames.set(workspace.id, frame);
      communities.addCommunity({ ...workspace, structureStatus: 'ready' });
      const { message } = frame;
      messages.appendLocalMessage({ ...message, communityId: workspace.id });
      return true;
    },

    /** Asks again whether each message may still be read. */
    async refresh(): Promise<void> {
      for (const [communityId, frame] of frames) {
        const workspace = frame.isCurrent() ? await frame.refresh() : null;
        if (frames.get(communityId) !== frame) continue;
        const isJoined = !communities.find(communityId)?.originalSourceReadKey;
        if (isJoined || !workspace || !frame.isCurrent()) discard(communityId);
        else communities.patchCommunity(communityId, workspace);
      }
    },
  };
}
