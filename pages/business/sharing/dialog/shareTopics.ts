/** Whose words say why something wasn't shared: see `explainCode`. */
export const shareTopics = { link: undefined, message: 'sharing', community: 'posting' } as const;
