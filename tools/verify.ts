import { verifyApplication } from '../local/verification/verifyApplication.ts';
import { readBuildSettings } from '../pages/core/config/readBuildSettings.ts';
import { build } from './build.ts';
import { describeRelease } from './release/describeRelease.ts';
import { gatherApplication } from './release/gatherApplication.ts';
import { applicationFolder, releaseFolder } from './release/installerOptions.ts';

const release = describeRelease(readBuildSettings(process.env), process.env);
await build();
gatherApplication(applicationFolder, release);
const faults = await verifyApplication(applicationFolder, `${releaseFolder}/verification`);
console.log(faults.join('\n') || `The packed application ${release.version} is as it should be.`);
process.exit(faults.length ? 1 : 0);
