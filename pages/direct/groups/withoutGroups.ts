/** The conversations of two. Some backends list groups among them as well. */
export const withoutGroups = <Listed extends { readonly id: string }>(
  conversations: readonly Listed[],
  groups: readonly { readonly id: string }[] = [],
): readonly Listed[] => conversations.filter(({ id }) => !groups.some(group => group.id === id));
