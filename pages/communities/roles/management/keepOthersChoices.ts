/** What somebody has chosen, laid over what is stored: whatever others have added or taken since `before` stays so. */
export const keepOthersChoices = (
  stored: readonly string[],
  before: readonly string[],
  chosen: readonly string[],
): readonly string[] => [
  ...chosen.filter(one => stored.includes(one) || !before.includes(one)),
  ...stored.filter(one => !chosen.includes(one) && !before.includes(one)),
];
