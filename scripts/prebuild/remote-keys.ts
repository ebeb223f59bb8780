import { type ConfigPlugin, withMainActivity } from "expo/config-plugins";

const IMPORTS = `import android.content.res.Configuration
import android.view.KeyEvent
import com.facebook.react.config.ReactFeatureFlags
`;

// What no activity consumes, the system hands to the player's media session, which would act on the key once more.
const CONSUMED_KEYS = `
  private val isTelevision: Boolean
    get() =
      (resources.configuration.uiMode and Configuration.UI_MODE_TYPE_MASK) ==
        Configuration.UI_MODE_TYPE_TELEVISION

  private fun isAnswered(keyCode: Int) =
    isTelevision && when (keyCode) {
      KeyEvent.KEYCODE_MEDIA_PLAY_PAUSE,
      KeyEvent.KEYCODE_MEDIA_FAST_FORWARD,
      KeyEvent.KEYCODE_MEDIA_REWIND -> true
      else -> false
    }

  override fun onKeyDown(keyCode: Int, event: KeyEvent): Boolean =
    super.onKeyDown(keyCode, event) || isAnswered(keyCode)

  override fun onKeyUp(keyCode: Int, event: KeyEvent): Boolean =
    super.onKeyUp(keyCode, event) || isAnswered(keyCode)
`;

// Without this, React Native says nothing of a media key until it is let go.
const KEY_DOWN_EVENTS = `
    ReactFeatureFlags.enableKeyDownEvents = true`;

const PLACES = [
  { after: /^package .*\n+/m, added: IMPORTS },
  { after: /class MainActivity : ReactActivity\(\) \{\n/, added: CONSUMED_KEYS.slice(1).concat("\n") },
  { after: /super\.onCreate\(.*\)/, added: KEY_DOWN_EVENTS },
] as const;

/** The television application itself answers the remote's media keys, and hears of held ones. */
export function answerRemoteKeys(activity: string): string {
  return PLACES.reduce((text, { after, added }) => {
    if (!after.test(text)) throw new Error(`The template's MainActivity has no ${after}`);
    return text.replace(after, (found) => found + added);
  }, activity);
}

const withRemoteKeys: ConfigPlugin = (config) =>
  withMainActivity(config, (mod) => {
    mod.modResults.contents = answerRemoteKeys(mod.modResults.contents);
    return mod;
  });

export default withRemoteKeys;
