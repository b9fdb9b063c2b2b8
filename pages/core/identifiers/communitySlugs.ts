const slugs = new Map<string, string>();

/** The public addresses of communities that this page has heard of. Whoever reads or changes one tells it here. */
export const communitySlugs = {
  get: (communityId: string): string | null => slugs.get(communityId) ?? null,
  remember(communityId: string, slug: string | null | undefined): void {
    if (slug) slugs.set(communityId, slug);
  },
  forget: (communityId: string): void => void slugs.delete(communityId),
};
