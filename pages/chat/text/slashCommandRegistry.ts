export type SlashCommandName = 'help' | 'invite' | 'me' | 'shrug' | 'tableflip' | 'topic' | 'poll';

export interface SlashCommandPermissions {
  readonly invite: boolean;
  readonly topic: boolean;
  readonly poll: boolean;
}

export interface SlashCommand {
  readonly name: SlashCommandName;
  readonly usage: string;
  readonly description: string;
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
  clearExternalMetadataForTests(): void;
}

export declare const slashCommandRegistry: SlashCommandRegistry;
