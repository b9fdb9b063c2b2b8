export interface DemoCommunity {
  id: string;
  name: string;
  kind: 'text' | 'radio' | 'podcast';
  ownerId: string;
  categories: { id: string; name: string; position: number }[];
  members: { userId: string; roleId: string; username: string }[];
  roles: { id: string; name: string; level: number; capabilities: string[] }[];
  messages: {
    id: string;
    channelId: string;
    authorId: string;
    body: string;
    createdAt: string;
    editedAt: string | null;
    attachments: { id: string; type: string; width: number; height: number }[];
  }[];
}

export declare const mockCommunities: readonly DemoCommunity[];
