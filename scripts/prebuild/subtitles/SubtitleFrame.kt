package television

import android.content.Context
import android.content.res.Configuration
import android.util.AttributeSet
import android.widget.FrameLayout

private const val LIBRARY_SIZE_SP = 16f
private const val SHARE_OF_HEIGHT = 0.05f

/** The same screen with larger units, in which the library's size is that share of its height. */
private fun enlarged(context: Context): Context {
  val screen = context.resources.configuration
  val scale = screen.screenHeightDp * SHARE_OF_HEIGHT / LIBRARY_SIZE_SP
  return context.createConfigurationContext(
    Configuration().apply { densityDpi = (screen.densityDpi * scale).toInt() }
  )
}

/** Subtitles in here are as large as in a browser, however often the library sets their size. */
class SubtitleFrame(context: Context, attributes: AttributeSet) :
  FrameLayout(enlarged(context), attributes)
