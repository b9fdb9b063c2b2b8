/** Communities that chose no colour of their own have the application's, as `--accent` has it in the light. */
export const defaultAccentColor = '#007571';
