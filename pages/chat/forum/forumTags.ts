/** Words that sort a forum's posts, as they are stored. */
export const forumTags = ['Announcement', 'Question', 'Showcase', 'Design', 'Feedback', 'Help', 'Resolved'] as const;

export type ForumTag = (typeof forumTags)[number];

/** A post becomes resolved later, never by its author's choice of tags. */
export const authorForumTags = forumTags.filter(tag => tag !== 'Resolved');
