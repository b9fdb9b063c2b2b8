/**
 * Holds the built-in slash commands and a list of commands that bots and plugins describe.
 * Suggestions are drawn from the built-in ones alone, filtered by what was typed and by
 * permissions. Some commands put a text into the composer, and an action is rewritten just before
 * it is sent. External metadata is checked first and then kept as a frozen copy, one for each
 * source, provider and name.
 */
type SlashCommandName = 'help' | 'invite' | 'me' | 'shrug' | 'tableflip' | 'topic' | 'poll';

export interface SlashCommandPermissions {
  readonly invite: boolean;
  readonly topic: boolean;
  readonly poll: boolean;
}

export interface SlashCommand {
  readonly name: SlashCommandName;
  readonly usage: string;
  readonly description: string;
  /**
   * Left out when everybody may use the command.
   */
  readonly permission?: keyof SlashCommandPermissions;
  readonly source: 'builtin';
}

/** What a bot or plugin tells of a command of its own. It is listed, never suggested and never run. */
export interface ExternalSlashCommandMetadata {
  readonly source: 'bot' | 'plugin';
  readonly providerId: string;
  readonly name: string;
  readonly description: string;
  readonly requiredPermission?: string;
}

export interface SlashCommandRegistry {
  /** The commands that a text may be the beginning of. */
  getSuggestions(text: string, permissions?: SlashCommandPermissions): readonly SlashCommand[];
  canUseCommand(command: SlashCommand, permissions?: SlashCommandPermissions): boolean;
  /** The text that a command puts into the composer, if it does. */
  applyTextCommand(name: string): string | undefined;
  /** "/me waves" is sent as "*waves*", everything else as it is. */
  transformBeforeSend(text: string): string;
  /** Raises an English sentence when somebody may not register or the metadata is invalid. */
  registerExternalMetadata(
    metadata: ExternalSlashCommandMetadata,
    mayRegister: boolean,
  ): Readonly<ExternalSlashCommandMetadata>;
  listExternalMetadata(): readonly ExternalSlashCommandMetadata[];
}

/**
 * Frozen because the same objects are handed to every caller of `getSuggestions`.
 */
const command = (
  name: SlashCommandName,
  description: string,
  { usage = `/${name}`, permission }: { usage?: string; permission?: keyof SlashCommandPermissions } = {},
): SlashCommand => Object.freeze({ name, usage, description, ...(permission && { permission }), source: 'builtin' });

export const BUILTIN_SLASH_COMMANDS: readonly SlashCommand[] = Object.freeze([
  command('help', 'Show the available built-in commands.'),
  command('invite', 'Open the community invite creator.', { permission: 'invite' }),
  command('me', 'Send an action-style message.', { usage: '/me waves' }),
  command('shrug', 'Insert a shrug into your message.'),
  command('tableflip', 'Insert a table flip into your message.'),
  command('topic', 'Open channel topic editing when permitted.', { permission: 'topic' }),
  command('poll', 'Open the poll creator when available.', { permission: 'poll' }),
]);

/**
 * The blank after "/me" lets the writer go on with the action at once. Commands missing here put
 * no text into the composer.
 */
const textOf = new Map([
  ['me', '/me '],
  ['shrug', '¯\\_(ツ)_/¯'],
  ['tableflip', '(╯°□°)╯︵ ┻━┻'],
]);

/**
 * Seven commands are built in, so a lone "/" can show them all; the limit would cut from the ninth
 * match on.
 */
const mostSuggestions = 8;
/**
 * Stands in when the caller gives no permissions, so commands that need one are hidden until they
 * are known.
 */
const nothingAllowed: SlashCommandPermissions = { invite: false, topic: false, poll: false };
const metadataKeys = ['source', 'providerId', 'name', 'description', 'requiredPermission'];

export function createSlashCommandRegistry(): SlashCommandRegistry {
  const external = new Map<string, Readonly<ExternalSlashCommandMetadata>>();
  const canUseCommand: SlashCommandRegistry['canUseCommand'] = ({ permission }, permissions = nothingAllowed) =>
    !permission || permissions[permission];

  return {
    canUseCommand,
    getSuggestions(text, permissions) {
      // Matches a slash and what follows it up to the end, without any blank. "/" gives an empty
      // text, with which every name starts, while "/me waves" gives undefined and so no
      // suggestions.
      const typed = /^\/(\S*)$/.exec(text)?.[1]?.toLowerCase();
      if (typed === undefined) return [];
      return BUILTIN_SLASH_COMMANDS.filter(
        suggestion => suggestion.name.startsWith(typed) && canUseCommand(suggestion, permissions),
      ).slice(0, mostSuggestions);
    },
    applyTextCommand: name => textOf.get(name),
    transformBeforeSend(text) {
      // The trimmed text is only matched: "/me   hello  " becomes "*hello*", but a text that is no
      // action goes out with its blanks. The `s` flag lets an action run over several lines.
      const action = /^\/me\s+(\S.*)$/s.exec(text.trim())?.[1];
      return action ? `*${action}*` : text;
    },
    registerExternalMetadata(metadata, mayRegister) {
      if (!mayRegister) throw new Error('Permission denied for slash command registration.');
      // The check runs before anything is stored, so an error leaves the earlier entry in place.
      // Freezing a copy leaves the caller's object as it was and keeps later changes to it out of
      // the registry.
      const entry = Object.freeze({ ...metadata, description: checkMetadata(metadata) });
      // Neither provider nor name may contain a colon, so two different entries can't end up with
      // the same key, such as "bot:owl:build".
      external.set(`${entry.source}:${entry.providerId}:${entry.name}`, entry);
      return entry;
    },
    listExternalMetadata: () => [...external.values()],
  };
}

/**
 * Registering has to wait until this module has loaded, because `matches` is only set further
 * down.
 */
export const slashCommandRegistry = createSlashCommandRegistry();

/** Answers the description as it is kept. Bots and plugins write these, so nothing about them is certain. */
function checkMetadata(metadata: ExternalSlashCommandMetadata): string {
  // One unknown key, such as `run`, refuses the whole entry instead of being dropped.
  if (Object.keys(metadata).some(key => !metadataKeys.includes(key))) {
    throw new Error('External slash commands accept metadata only.');
  }
  // Read as unknown, so that the checks below don't rely on what the type promises.
  const { source, providerId, name, description }: Record<string, unknown> = { ...metadata };
  if (source !== 'bot' && source !== 'plugin') throw new Error('Unsupported slash command source.');
  if (!matches(providerId, /^[\w-]{1,80}$/)) throw new Error('Invalid slash command provider.');
  if (!matches(name, /^[a-z][a-z\d_-]{0,31}$/)) throw new Error('Invalid slash command name.');
  const text = typeof description === 'string' ? description.trim() : '';
  // Measured without the outer blanks, so 160 characters with blanks around them still pass, and
  // blanks alone don't.
  if (!text || text.length > 160) throw new Error('Invalid slash command description.');
  return text;
}

/**
 * The type is checked first because `test` turns its argument into a string: a missing name would
 * pass as "undefined".
 */
const matches = (value: unknown, form: RegExp): boolean => typeof value === 'string' && form.test(value);
