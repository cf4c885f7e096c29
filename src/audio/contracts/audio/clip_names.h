#pragma once

// The clips that code plays by name, with AudioClipProvider::GetFxClip and its sisters; templates and animators name
// theirs themselves. Play them at full volume, but steps and ticks at 0.5.
namespace Vandrel::Audio::ClipNames {

// Music
inline constexpr const char* MAIN_THEME = "Main_theme_MSC";
inline constexpr const char* ANCIENT_RUINS_MSC = "Ancient_Ruins_lowquality_MSC";  // after the second chance

// Board
inline constexpr const char* ENTER_DOOR_SFX = "Splash_transition_SFX";
inline constexpr const char* UNLOCK_CHARACTER_INTRO_SFX = "Fragmento_corona_SFX";
inline constexpr const char* UNLOCK_CHARACTER_CLAIM_SFX = "SFX_Corona";
inline constexpr const char* GOLD_PICKUP_SFX = "Gold_pickup_single_SFX";
inline constexpr const char* DICE_RESULT_SFX = "SFX_Ruleta_Giro";
inline constexpr const char* EXIT_TELEPORT_LOCK_BREAK_SFX = "Lock_explode_SFX";
inline constexpr const char* HOLE_WARNING_SFX = "SFX_Aviso";
inline constexpr const char* USE_MAGIC_ANSWER_SFX = "SFX_Ruleta_Comodin";
inline constexpr const char* USE_BOMB_SFX = "Bomba_boost_SFX";
inline constexpr const char* BUTTON_BACK_SFX = "SFX_UI_Back";
inline constexpr const char* PLAYER_MAP_START_SFX = "P1_ranking_up_SFX";
inline constexpr const char* PLAYER_MAP_COMPLETE_SFX = "Qlv_endmap_tolvascapes_SFX";
inline constexpr const char* PLAYER_FOOTSTEPS_SFX = "Footstep_generic_2_SFX";
inline constexpr const char* DOUBLE_DICE_ACTIVATE_SFX = "Daily_reward";
inline constexpr const char* RESULT_VIEW_SHOW_SFX = "Swish_high_SFX";
inline constexpr const char* RESULT_VIEW_WIN_SFX = "Festejo_personajes_SFX";
inline constexpr const char* WIN_MAP_SFX = "Qlv_win_map_SFX";
inline constexpr const char* TROPHY_WON = "trophy_won_SFX";

// Questions
inline constexpr const char* QUESTION_BUTTON_PRESS_SFX = "Pop_up_SFX";
inline constexpr const char* QUESTION_VIEW_SHOW_SFX = "ShowQuestionNew_SFX";
inline constexpr const char* SHOWQUESTIONNEW_SFX = "ShowQuestionNew_SFX";
inline constexpr const char* QUESTION_VIEW_CORRECT_SFX = "SFX_Correcto";
inline constexpr const char* SFX_CORRECTO = "SFX_Correcto";
inline constexpr const char* QUESTION_VIEW_WRONG_SFX = "SFX_Incorrecto";
inline constexpr const char* SFX_INCORRECTO = "SFX_Incorrecto";
inline constexpr const char* LOW_ON_TIME_TICK_SFX = "Countdown_single_wet_SFX";
inline constexpr const char* TIME_IS_UP = "SFX_Finaltiempo";
inline constexpr const char* SFX_MAGIC_ANSWER = "SFX_Ruleta_Comodin";
inline constexpr const char* SFX_BOMB = "SFX_Bomba";
inline constexpr const char* WRONG_ANSWER_SFX = "Wrong_answer_SFX";
inline constexpr const char* POWERUP_CHARGE_SFX = "Powerup_charge_SFX";

// Right answers in a row: SFX_CORRECTO, then these
inline constexpr const char* CORRECT_IN_A_ROW[] = {"SFX_Correcto_2", "SFX_Correcto_3", "SFX_Correcto_4", "SFX_Correcto_5",
                                                   "SFX_Correcto_6", "SFX_Correcto_7", "SFX_Correcto_8"};

// Ends of levels
inline constexpr const char* LEVEL_WON = "level_won";
inline constexpr const char* COINS_FLY = "coins_fly";

// Matches and what all screens share
inline constexpr const char* STRIKE_OFF = "StrikeOff";
inline constexpr const char* WIN_MATCH = "WinMatch";
inline constexpr const char* WIN_ROUND = "Win_Round";
inline constexpr const char* POP_SWOOSH_VS_PLAYERS_SFX = "Pop_swoosh_vs_players_SFX";
inline constexpr const char* SFX_UI_BACK = "SFX_UI_Back";
inline constexpr const char* BUTTON_GENERIC_SFX = "Button_generic_SFX";

// Temple Trial: its own music and effects
inline constexpr const char* TEMPLE_TRIAL_MSC = "TempleTrial_loop_MSC";
inline constexpr const char* TOLVA_APPEARS = "TempleTrial_anim_tolva_appears_SFX";
inline constexpr const char* CODE_COMPLETED = "TempleTrial_code_completed_SFX";
inline constexpr const char* CORRECT_GEM = "TempleTrial_gem_correct_SFX";
inline constexpr const char* WRONG_GEM = "TempleTrial_gem_wrong_SFX";
inline constexpr const char* UNKNOWN_GEM = "TempleTrial_gem_question_SFX";
inline constexpr const char* SWAP_GEM = "TempleTrial_gem_swap_SFX";
inline constexpr const char* PLACE_GEM = "TempleTrial_place_gem_SFX";
inline constexpr const char* SEND_GEMS = "TempleTrial_send_gems_SFX";
inline constexpr const char* TEMPLE_SPLASH = "TempleTrial_splash_SFX";

// Rescue Rush
inline constexpr const char* RUSH_VIEW_CORRECT_SFX = "SFX_Correcto";
inline constexpr const char* RUSH_VIEW_WRONG_SFX = "SFX_Incorrecto";
inline constexpr const char* RUSH_SHOW_QUESTIONS_SFX = "ShowQuestionNew_SFX";
inline constexpr const char* RUSH_PASS_SFX = "Rush_pass";                // a question skipped
inline constexpr const char* RUSH_PASS_CHARGE_SFX = "Rush_pass_charge";  // the next one may be
inline constexpr const char* RUSH_ADDS_TIME_SFX = "Rush_adds_time";
inline constexpr const char* RUSH_LOOSES_TIME_SFX = "SFX_Finaltiempo";
inline constexpr const char* RESCUE_RUSH_LOSE_NORMAL = "TE_rescuemission_lose_normal_SFX";
inline constexpr const char* RESCUE_RUSH_LOSE_BOSS = "TE_rescuemission_lose_boss_SFX";
inline constexpr const char* RESCUE_RUSH_CHARACTER_PICKUP = "TE_rescuemission_chter_pickup_SFX";
inline constexpr const char* RESCUE_RUSH_CHARACTER_RESCUED = "TE_rescuemission_chter_rescued_SFX";
inline constexpr const char* RESCUE_RUSH_CHARACTER_FOUND = "TE_rescuemission_chter_found_SFX";

}  // namespace Vandrel::Audio::ClipNames
