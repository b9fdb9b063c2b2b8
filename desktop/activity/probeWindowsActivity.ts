import { runPowerShell } from '../powershell/runPowerShell.ts';
import { GAME_ALIASES } from './gameNames.ts';

export interface ActivityProbe {
  /** The window in front. */
  foreground?: { processName: string | null; title: string | null } | null;
  /** Games that run, by their processes' names. */
  processes?: string[] | null;
  /** What the system's media controls show, while it plays. */
  media?: { title: string; artist: string | null; app: string | null; playing: boolean } | null;
}

/** Turkish has an "i" of its own, so names are compared without regard to the person's language. */
const script = `
$ErrorActionPreference = 'SilentlyContinue'
$games = '${GAME_ALIASES.map(([fragment]) => fragment).join("','")}'

Add-Type -Namespace Activity -Name Desktop -MemberDefinition '
[DllImport("user32.dll")] public static extern IntPtr GetForegroundWindow();
[DllImport("user32.dll", CharSet = CharSet.Unicode)]
public static extern int GetWindowText(IntPtr window, System.Text.StringBuilder text, int size);
[DllImport("user32.dll")] public static extern uint GetWindowThreadProcessId(IntPtr window, out uint process);'
$window = [Activity.Desktop]::GetForegroundWindow()
$title = New-Object Text.StringBuilder 512
[void][Activity.Desktop]::GetWindowText($window, $title, 512)
[uint32]$owner = 0
[void][Activity.Desktop]::GetWindowThreadProcessId($window, [ref]$owner)

$running = @(Get-Process | ForEach-Object { $_.ProcessName.ToLowerInvariant() } |
  Where-Object { $games -ccontains $_ } | Select-Object -Unique)

$media = $null
try {
  Add-Type -AssemblyName System.Runtime.WindowsRuntime
  $asTask = [WindowsRuntimeSystemExtensions].GetMethods() | Where-Object {
    $_.Name -eq 'AsTask' -and $_.GetParameters().Count -eq 1 -and
    $_.GetParameters()[0].ParameterType.Name -match '^IAsyncOperation\\W1$'
  } | Select-Object -First 1
  function Wait-For($operation, $type) { $asTask.MakeGenericMethod($type).Invoke($null, @($operation)).Result }
  $manager = [Windows.Media.Control.GlobalSystemMediaTransportControlsSessionManager, Windows.Media.Control, ContentType = WindowsRuntime]
  $properties = [Windows.Media.Control.GlobalSystemMediaTransportControlsSessionMediaProperties, Windows.Media.Control, ContentType = WindowsRuntime]
  $session = (Wait-For ($manager::RequestAsync()) $manager).GetCurrentSession()
  $track = Wait-For ($session.TryGetMediaPropertiesAsync()) $properties
  if ([int]$session.GetPlaybackInfo().PlaybackStatus -eq 4 -and $track.Title) {
    $media = @{ title = $track.Title; artist = $track.Artist; app = $session.SourceAppUserModelId; playing = $true }
  }
} catch {}

@{
  foreground = @{ processName = (Get-Process -Id $owner).ProcessName; title = $title.ToString() }
  processes = $running
  media = $media
} | ConvertTo-Json -Compress -Depth 3`;

export async function probeWindowsActivity(): Promise<ActivityProbe> {
  const printed = await runPowerShell(script, { timeout: 5000, longestOutput: 256 * 1024 });
  return printed ? JSON.parse(printed) : {};
}
