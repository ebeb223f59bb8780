import { type ConfigPlugin, withMainActivity } from "expo/config-plugins";

const IMPORTS = `import android.content.Intent
import android.content.res.Configuration
import android.view.KeyEvent
import com.facebook.react.config.ReactFeatureFlags
`;

// A link that arrives before the application listens is the one that it finds when it has started.
const EARLY_LINKS = `  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }

`;

// Android hands an activity that it restores, or opens from the recent applications, its first link again.
const SPENT_LINKS = `    val isFromRecents = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromRecents) setIntent(Intent(Intent.ACTION_MAIN))
`;

// What no activity consumes, the system hands to the player's media session. That would act once more on the keys that
// the application knows, unload the stream on Stop, and begin it again on Previous. Play and Pause are left to it.
const CONSUMED_KEYS = `  private val isTelevision: Boolean
    get() =
      (resources.configuration.uiMode and Configuration.UI_MODE_TYPE_MASK) ==
        Configuration.UI_MODE_TYPE_TELEVISION

  private fun isConsumed(keyCode: Int) =
    isTelevision && when (keyCode) {
      KeyEvent.KEYCODE_MEDIA_PLAY_PAUSE,
      KeyEvent.KEYCODE_MEDIA_FAST_FORWARD,
      KeyEvent.KEYCODE_MEDIA_REWIND,
      KeyEvent.KEYCODE_MEDIA_STOP,
      KeyEvent.KEYCODE_MEDIA_PREVIOUS,
      KeyEvent.KEYCODE_MEDIA_NEXT -> true
      else -> false
    }

  override fun onKeyDown(keyCode: Int, event: KeyEvent): Boolean =
    super.onKeyDown(keyCode, event) || isConsumed(keyCode)

  override fun onKeyUp(keyCode: Int, event: KeyEvent): Boolean =
    super.onKeyUp(keyCode, event) || isConsumed(keyCode)

  override fun onDialogKeyDown(keyCode: Int, event: KeyEvent): Boolean =
    super.onDialogKeyDown(keyCode, event) || isConsumed(keyCode)

  override fun onDialogKeyUp(keyCode: Int, event: KeyEvent): Boolean =
    super.onDialogKeyUp(keyCode, event) || isConsumed(keyCode)

`;

// Without this, React Native reports a media key only when it is released.
const KEY_DOWN_EVENTS = `
    ReactFeatureFlags.enableKeyDownEvents = true`;

const PLACES = [
  { after: /^package .*\n+/m, added: IMPORTS },
  { after: /class MainActivity : ReactActivity\(\) \{\n/, added: EARLY_LINKS + CONSUMED_KEYS },
  { after: /override fun onCreate\(savedInstanceState: Bundle\?\) \{\n/, added: SPENT_LINKS },
  { after: /super\.onCreate\(.*\)/, added: KEY_DOWN_EVENTS },
] as const;

function addToActivity(activity: string): string {
  return PLACES.reduce((text, { after, added }) => {
    // The project may have been written before.
    if (text.includes(added)) return text;
    if (!after.test(text)) throw new Error(`The template's MainActivity has no ${after}`);
    return text.replace(after, (found) => found + added);
  }, activity);
}

/** The activity follows every link once, consumes the remote's media keys on televisions, and is told of held ones. */
const withActivity: ConfigPlugin = (config) =>
  withMainActivity(config, (mod) => {
    mod.modResults.contents = addToActivity(mod.modResults.contents);
    return mod;
  });

export default withActivity;
