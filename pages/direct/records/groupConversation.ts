/** A conversation of several people, as it stands in the list. */
export interface GroupConversation {
  readonly id: string;
  readonly name: string;
  readonly unreadCount?: number;
  /** Silent until then. */
  readonly mutedUntil?: string | null | undefined;
  readonly photoPath?: string | null;
  /** The signed-in person looks after the group. */
  readonly admin?: boolean;
  /** The first of its people. */
  readonly memberPreview: readonly GroupPerson[];
  readonly lastMessage: {
    /** Whatever is neither counts as text. */
    readonly kind: 'voice' | 'attachment' | 'text';
    readonly preview: string;
    readonly authorId?: string;
    readonly authorName?: string | null;
    readonly createdAt: string;
  } | null;
  readonly updated_at: string;
  /** Null while nobody there is in a call. Of groups that aren't open, not every backend tells it. */
  readonly activeCall?: GroupCall | null | undefined;
  /** The latest one that is over. */
  readonly lastCall?: PastGroupCall | null;
}

export interface GroupCall {
  readonly id: string;
  readonly mode: 'voice' | 'video';
  /** The signed-in person began it. */
  readonly owner: boolean;
  readonly startedAt?: string;
  readonly startedBy?: GroupPerson;
  /** Who is in it. Where nobody says so, its room tells whoever is there. */
  readonly people?: readonly GroupPerson[];
  /** The ids of those who haven't answered yet. */
  readonly ringing?: readonly string[];
}

/** A call that is over. */
interface PastGroupCall extends Pick<GroupCall, 'id' | 'mode'> {
  readonly startedAt: string;
  readonly startedBy: GroupPerson;
  readonly endedAt: string;
  /** The signed-in person neither came nor declined. */
  readonly isMissed: boolean;
}

export interface GroupPerson {
  readonly id: string;
  readonly name: string;
  readonly avatarUrl?: string | null;
}

export interface GroupMember extends GroupPerson {
  readonly admin: boolean;
  /** Only where it is known. */
  readonly status?: string;
}

export interface GroupMessage {
  readonly id: string;
  readonly author_id: string;
  readonly created_at: string;
  readonly body: string;
  /** Where the recording of a voice message lies. */
  readonly voicePath?: string | null;
  readonly attachments?: readonly GroupAttachment[];
}

interface GroupAttachment {
  readonly id: string;
  readonly storage_path: string;
  readonly file_name: string;
  readonly mime_type: string;
  readonly size_bytes: number;
  readonly width: number | null;
  readonly height: number | null;
}

/** A group that is open, with its people and its newest messages, oldest first. */
export interface GroupThread {
  readonly id: string;
  readonly name: string;
  readonly photoPath?: string | null;
  /** The signed-in person looks after the group. */
  readonly admin: boolean;
  readonly mutedUntil?: string | null;
  readonly members: readonly GroupMember[];
  readonly messages: readonly GroupMessage[];
  readonly lastReadMessageId?: string | null;
  readonly activeCall?: GroupCall | null;
  /** The oldest first. */
  readonly pastCalls?: readonly PastGroupCall[];
}
