/** Gives a product to others, from its page and from above another. */
export const loadShareDialog = async () => (await import('../sharing/ProductShareDialog.tsx')).ProductShareDialog;
