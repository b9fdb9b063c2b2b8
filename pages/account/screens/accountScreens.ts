/** What people may come to from the sign-in form. It arrives while they look at that. */
export const accountScreens = {
  document: async () => (await import('../legal/LegalDocumentModal.tsx')).LegalDocumentModal,
  emailConfirmation: async () => (await import('./register/EmailConfirmationPanel.tsx')).EmailConfirmationPanel,
  emailVerification: async () => (await import('./recovery/EmailVerificationScreen.tsx')).EmailVerificationScreen,
  forgotPassword: async () => (await import('./recovery/ForgotPasswordScreen.tsx')).ForgotPasswordScreen,
  handoff: async () => (await import('./handoff/SignInHandoffScreen.tsx')).SignInHandoffScreen,
  newPassword: async () => (await import('./recovery/NewPasswordScreen.tsx')).NewPasswordScreen,
  register: async () => (await import('./register/RegisterScreen.tsx')).RegisterScreen,
  secondFactor: async () => (await import('./signIn/SecondFactorFrame.tsx')).SecondFactorFrame,
  support: async () => (await import('./support/PublicSupportDialog.tsx')).PublicSupportDialog,
};
