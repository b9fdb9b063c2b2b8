/*
 * Builds, gathers and then verifies the application, and tells the outcome by its exit code: 0
 * without faults, else 1. An obstacle ends the process before anything is built.
 */
import { readBuildSettings } from '#core/config/readBuildSettings.ts';
import { findObstacle } from '../local/verification/findObstacle.ts';
import { verifyApplication } from '../local/verification/verifyApplication.ts';
import { build } from './build.ts';
import { describeRelease } from './release/describeRelease.ts';
import { gatherApplication } from './release/gatherApplication.ts';
import { applicationFolder, releaseFolder } from './release/installerOptions.ts';

const obstacle = await findObstacle();
if (obstacle) {
  console.log(obstacle);
  process.exit(1);
}
const release = describeRelease(readBuildSettings(process.env), process.env);
await build();
gatherApplication(applicationFolder, release);
const faults = await verifyApplication(applicationFolder, `${releaseFolder}/verification`);
// Without faults the joined text is empty and thus falsy, so the message of success takes its
// place.
console.log(faults.join('\n') || `The packed application ${release.version} is as it should be.`);
process.exit(faults.length ? 1 : 0);
