/** The official check of people's age isn't part of this release, so nobody is sent to it. */
export const agePolicy: Readonly<{ officialVerificationReady: boolean }> = Object.freeze({
  officialVerificationReady: false,
});
