/** Told to this page's window when somebody wants the demo as it was at first. Whatever started the demo listens. */
export const demoReset = 'zuvan:demo-reset';
