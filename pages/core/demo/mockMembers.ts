/** Who is signed in while the demo data is shown. */
export const demoUserId = 'user-me';
