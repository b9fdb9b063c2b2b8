import { safeModeService } from '#core/recovery/safeModeService.ts';
import type { Kept } from '#shell/kernel/kept.ts';
import type { Service } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { channelMessageReader, communityRoster, liveChannelMessages, liveMembers } from './communityServices.ts';

const heldBack: readonly unknown[] = [channelMessageReader, communityRoster, liveChannelMessages, liveMembers];

/** In safe mode channels and member lists stay empty: nobody is asked to fill them. */
export const holdBack =
  (use: Shell['use']): Shell['use'] =>
  <Face>(what: Service<Face> | Kept<Face>) =>
    'absent' in what && heldBack.includes(what) && safeModeService.getStartupState().active ? what.absent : use(what);
