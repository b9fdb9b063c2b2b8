/** A small picture with a name, which members of a community write between colons. */
export interface CommunityEmoji {
  readonly id: string;
  readonly communityId: string;
  readonly name: string;
  /** The backend's works for an hour. */
  readonly imageUrl: string;
  readonly createdBy: string;
  readonly createdAt: string;
  readonly moderationStatus: 'active' | 'disabled';
}
