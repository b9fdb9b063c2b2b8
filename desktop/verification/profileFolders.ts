/** The data of the installed application, which no verification run may touch. */
const installedData = '\\appdata\\roaming\\zuvan';

const finalRun =
  /\\artifacts\\pr17-e2e\\(?:pr134j|pr134k|pr135|pr136f|pr137d|pr144|pr144-rerun|pr144a|pr145a|pr146-entitlements|pr148|pr148-final|pr150|pr157|legacy-final-e2e)\\final\\(?:online|offline|recovery)$/;
const smokeRun =
  /\\artifacts\\pr17-e2e\\desktop-smoke\\(?:pr134j|pr134k|pr135|pr136f|pr137d|pr144|pr144a|pr145a|pr146-entitlements|pr148|pr148-final|pr150)-[a-z\d]+\\profile$/;

/** Folders are compared as Windows does it, so that one rule holds on every system. */
const normalize = (folder: string) => folder.replaceAll('/', '\\').toLowerCase();

const hasDotSegment = (folder: string) => folder.split('\\').some(segment => segment === '.' || segment === '..');

/** Whether a verification run may use the folder for its data. Answers the code of a refusal, or null. */
export function profileAllowed(userDataPath: string): 'REAL_PROFILE_FORBIDDEN' | 'PROFILE_FORBIDDEN' | null {
  const folder = normalize(userDataPath);
  if (!folder || folder.includes(installedData)) return 'REAL_PROFILE_FORBIDDEN';
  return isReleaseRun(folder) || isFinalReportFolder(folder) ? null : 'PROFILE_FORBIDDEN';
}

/** The folder of a run that leads through an installed build. */
export function isReleaseE2eProfile(userDataPath: string): boolean {
  const folder = normalize(userDataPath);
  return isReleaseRun(folder) && !folder.includes(installedData);
}

const isReleaseRun = (folder: string) => folder.includes('\\artifacts\\pr17-e2e\\');
const isFinalReportFolder = (folder: string) => folder.includes('\\artifacts\\pr124-e2e\\');

/** The folder of a person who reviews an installed build by hand. Such reviews happen on Windows only. */
export function isOwnerReviewProfile(userDataPath: string): boolean {
  const folder = normalize(userDataPath);
  return (
    profileAllowed(folder) === null &&
    /^[a-z]:\\/.test(folder) &&
    !hasDotSegment(folder) &&
    folder.endsWith('\\artifacts\\pr17-e2e\\owner-review-profile')
  );
}

export function isFinalE2eProfile(userDataPath: string): boolean {
  const folder = normalize(userDataPath);
  if (folder.includes(installedData) || hasDotSegment(folder)) return false;
  return finalRun.test(folder) || isFinalReportFolder(folder);
}

export function isDesktopSmokeProfile(userDataPath: string): boolean {
  const folder = normalize(userDataPath);
  if (folder.includes(installedData) || hasDotSegment(folder)) return false;
  return folder.includes('\\artifacts\\qa71-harness-probe\\') || smokeRun.test(folder);
}

/** Whether somebody's own script for the page of a final run comes from the sources' build. */
export function isReplacementScript(path: string): boolean {
  const script = normalize(path);
  return script.endsWith('\\dist\\desktop\\probes\\finale2epage.js') && !script.includes(installedData);
}
